#pragma once

#include "game/shop/store/BundlePopup.h"

namespace quillmoor {

class CountdownLabel;

/// Offers a game without advertising together with coins and boosters, for as long as a clock runs.
class NoAdsOfferPopup : public BundlePopup {
  WIRED
 public:
  /// Whoever shows it unasked counts that: `NoAdsOfferManager::IncreasePopupTrigger`.
  static void Open(const PopupParameters& parameters = {});

  using Popup::Show;
  void Show(bool isInstant) override;

 protected:
  void Awake() override;
  void OnBought() override;

 private:
  engine::Ref<CountdownLabel> _countDown;
};

}  // namespace quillmoor
