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

 private:
  static bool MayShow();
  static engine::Task<> ShowAfter(float delay, int wish);

  static inline int _wish = 0;  // the newest one counts
  static inline bool _readyToShow = false, _pauseShow = false;
};

}  // namespace quillmoor
