#pragma once

namespace quillmoor {

class PopupParameters;

/// One of the timed events. Switched off until it is built.
class LiveOp {
 public:
  virtual ~LiveOp() = default;
  bool enabled = false, active = false;
  bool inGame = false;  // a level of the event was begun and not ended
  bool forcePopupOnFirstSeen = false, onboarded = false, joinedCurrentInstance = false, unreadResults = false;

  bool IsBadgeVisible() const { return false; }
  bool IsFinished() const { return false; }
  int GetCollectCount() const { return 0; }
  void SimulateTimeAway() {}
  void ReportLoss() {}
  /// The player goes on after a loss.
  void ReportContinue() {}
  void Save() {}
  void InstantiateIntroPopup(const PopupParameters&) {}
  void InstantiateProgressPopup(const PopupParameters&) {}
};

}  // namespace quillmoor
