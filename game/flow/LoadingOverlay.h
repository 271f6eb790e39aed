#pragma once

#include "game/ui/View.h"

namespace quillmoor {

/// Covers the screen while one scene gives way to the next. It lasts from the first scene to the end.
class LoadingOverlay : public View {
  WIRED
 public:
  /// None in tools, which open scenes without it.
  static engine::Ref<LoadingOverlay> Instance();
  static void Cover();
  static void Uncover();
  /// Nothing behind it changes before the player's eyes. Without an overlay it ends at once.
  static engine::Task<> WaitUntilCovered();
  /// The player sees the new scene.
  static engine::Task<> WaitUntilGone();

  using View::Show;
  void Show(bool isInstant) override;

 protected:
  void Awake() override;
};

}  // namespace quillmoor
