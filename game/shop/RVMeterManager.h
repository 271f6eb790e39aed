#pragma once

namespace quillmoor {

class PopupParameters;

/// Rewards for many watched videos. Switched off until it is built.
class RVMeterManager {
 public:
  static bool CanShowRvMeter() { return false; }
  static void OpenPopup(const PopupParameters&) {}
};

}  // namespace quillmoor
