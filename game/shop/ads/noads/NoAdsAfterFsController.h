#pragma once

#include "engine/Scene.h"
#include "game/data/records/SalesData.h"

namespace quillmoor {

/// Decides when a player who sees ads between levels is asked whether to remove them: once before the first
/// ad, and now and then after one.
class NoAdsAfterFsController : public engine::Component {
  WIRED
 public:
  /// The last ad that was asked for between two levels came.
  static inline bool fsWasShown = false;

  static bool ShouldShowNoAdsBeforeFs();
  /// Each call after an ad counts as a chance, whether it is taken or not.
  static bool ShouldShowNoAdsAfterFs();

  /// The player sees the question.
  static void PopupShown();
  static void TrackClicked(const std::string& action);
  /// Buys the removal of ads.
  static void StartDirectPurchase();

 protected:
  void Start() override;

 private:
  static void OnPurchaseEnd(const Sale& sale, bool isPaid);
  static inline bool _isPurchaseTriggered = false;
};

}  // namespace quillmoor
