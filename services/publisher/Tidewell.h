#pragma once

#include <memory>
#include <optional>
#include <string>

#include "services/publisher/Ads.h"
#include "services/publisher/Analytics.h"
#include "services/publisher/DebugPanel.h"
#include "services/publisher/PlayerConsent.h"
#include "services/publisher/RemoteConfiguration.h"
#include "services/publisher/Store.h"

namespace services {

/// All that the publisher does for the game, in one place. The program fills it once at its start; tests put in
/// what they need. What is missing answers as when it is switched off.
class Tidewell {
 public:
  static std::shared_ptr<Store>& TheStore();
  static std::shared_ptr<Ads>& TheAds();
  static std::shared_ptr<Analytics>& TheAnalytics();
  static std::shared_ptr<RemoteConfiguration>& TheConfiguration();
  static std::shared_ptr<PlayerConsent>& TheConsent();
  static DebugPanel& ThePanel();
  /// Takes everything out again.
  static void Clear();

  /// Once; whoever subscribes later hears at once.
  static void SetReady();
  static void WhenReady(engine::Action<> action);

  // Advertising is over for who has paid.
  static bool IsPremium() { return _isPremium; }
  static void EnablePremium() { _isPremium = true; }
  /// The player has paid with money, whatever for.
  static bool IsIAPPremium();

  static bool IsRewardedVideoAvailable(bool showLogs = false);
  static void ShowRewardedVideo(Ads::OnEnd onComplete, const std::string& rewardedType);
  static void OnRewardedVideoButtonShown(const std::string& tag);
  static bool InterstitialCanBeShown();
  static void ShowInterstitial(Ads::OnEnd onComplete, bool ignoreConditions, const std::string& interstitialType);
  static bool IsBannerAvailable();
  static void ShowBanner();
  static void HideBanner();

  /// Null when the store does not know it.
  static const Product* GetProduct(const std::string& productId);
  static std::string GetLocalizedProductPrice(const std::string& productId);
  static void Purchase(const std::string& productId);
  static void RestorePurchases();
  template <class T>
  static void RegisterPurchaseDelegate(T& self) {
    if (TheStore()) TheStore()->Register(self);
  }
  static void UnregisterPurchaseDelegate(const PurchaseListener& self);

  static void TrackCustomEvent(const std::string& name, EventProperties properties = {}, EventProperties context = {});
  static void TrackFunnel(const std::string& funnel, const std::string& step, int position, EventProperties context = {});
  static void OnItemTransaction(const ItemTransactionParameters& item);
  static void TrackAttributionEvent(const std::string& token);
  static void LogException(const std::string& text);

 private:
  static inline bool _isPremium = false;
};

}  // namespace services
