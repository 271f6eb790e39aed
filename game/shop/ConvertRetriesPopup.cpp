#include "game/shop/ConvertRetriesPopup.h"

#include "game/core/localization/Localization.h"
#include "game/data/PlayerProfile.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/boosters/RetryRemoteConfig.h"
#include "game/gifts/GiftPopup.h"
#include "game/ui/rewards/RewardPanel.h"

namespace quillmoor {

using namespace engine;

COMPONENT(ConvertRetriesPopup, MenuPopup)

int ConvertRetriesPopup::Coins() {
  const CurrencyData& currency = PlayerProfile::Instance().currencyData();
  const RetryRemoteConfig& config = RemoteConfigsLoader::retryRemoteConfig;
  const int unspentGift = std::max(0, config.initialRetries - currency.spentRetries);
  return config.retryFeatureRevertConversionRate * (currency.retries - unspentGift);
}

bool ConvertRetriesPopup::IsDue() {
  PlayerProfile& profile = PlayerProfile::Instance();
  const bool areOver = RemoteConfigsLoader::retryRemoteConfig.retryFeatureReverted;
  if (profile.currencyData().retries <= 0 || !areOver) return false;
  if (Coins() > 0) return true;
  profile.ResetRetries();  // the remaining retries were a gift of the game, not bought
  return false;
}

PopupParameters ConvertRetriesPopup::Parameters() {
  const int coins = Coins();
  return GiftPopup::CreateParameters(
      "Gifting.Title", Format(Localization::GetTranslation("Retry.RevertMessage"), coins),
      [] { PlayerProfile::Instance().ResetRetries(); },
      {*RewardPanel::CreateRewardByResource(RewardType::Resource::Coin, coins, 2)});
}

}  // namespace quillmoor
