#pragma once

#include "engine/Scene.h"

namespace quillmoor {

struct Sale;

/// The button on top of the strip of advertising: it sells a game without any. It comes and goes with the
/// strip.
class BannerNoAdsController : public engine::Component {
  WIRED
 public:
  static constexpr const char* NoAdsPurchasedAnalyticsEvent = "BannerNoAdsPurchased";

  /// What it takes above a strip, in canvas units.
  static float Height();
  void PurchaseNoAds();

 protected:
  void Awake() override { _instance = *this; }
  void Start() override;
  void Update() override;

 private:
  static bool IsForSale();
  static bool HasRoom();
  void OnPurchaseEnd(const Sale& sale, bool isPaid);

  static inline engine::Ref<BannerNoAdsController> _instance;
  engine::Ref<engine::SceneObject> _parentRect;  // holds the button above the strip
  bool _isPurchaseTriggered = false;
};

}  // namespace quillmoor
