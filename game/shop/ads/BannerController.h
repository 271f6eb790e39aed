#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// The strip of advertising at the bottom of a level.
class BannerController {
 public:
  /// The publisher's part of the game has started; nothing shows before.
  static void ReadyToShow() { _readyToShow = true; }
  /// After so many seconds.
  static void Show(float delay);
  static void Hide();
  /// Something else has the player's attention. A strip that shows already stays.
  static void PauseBannerShow() { _pauseShow = _readyToShow; }
  static void UnpauseBannerShow() { _pauseShow = false; }

  /// What it takes of the screen, in canvas units, together with the button on it. A strip that is still to
  /// come has its room from the beginning, so that nothing needs to move for it.
  static float Height();
  /// Whoever makes way for it, or comes back, goes on from `room` to this in a frame: so slowly that a finger
  /// meets what it aims at.
  static float NextRoom(float room);

 private:
  static bool MayShow();
  static engine::Task<> ShowAfter(float delay, int wish);

  static inline int _wish = 0;  // the newest one counts
  static inline bool _isWanted = false, _readyToShow = false, _pauseShow = false;
};

}  // namespace quillmoor
