#pragma once

#include "engine/Scene.h"

namespace quillmoor {

class PaidTrackOffer;
enum class SeasonPassReminderTriggerType : int;

/// Offers the paid track in the middle of another screen, such as the one of the player's lives. It goes once
/// the track is bought.
class UISeasonPassReminderBanner : public engine::Component {
  WIRED
 public:
  /// The pass runs, and the player does not have the paid track yet.
  static bool CanShow();
  /// Switches it on when it can show. True then.
  bool TryShow(SeasonPassReminderTriggerType trigger);
  void Hide() { Owner().SetActive(false); }
  engine::Event<> onPurchaseCompleted;

 private:
  void OnBought();
  engine::Ref<PaidTrackOffer> _offer;
};

}  // namespace quillmoor
