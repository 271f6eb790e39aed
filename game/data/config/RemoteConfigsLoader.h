#pragma once

#include <vector>

#include "engine/Action.h"
#include "game/data/config/boosters/BoosterHintRemoteConfig.h"
#include "game/data/config/boosters/BoosterPricesRemoteConfig.h"
#include "game/data/config/boosters/BoosterSaleRemoteConfig.h"
#include "game/data/config/boosters/BoostersWithRvRemote.h"
#include "game/data/config/boosters/CoinConverterRemoteConfig.h"
#include "game/data/config/boosters/EGPRemoteConfig.h"
#include "game/data/config/boosters/LifeRVRemoteConfig.h"
#include "game/data/config/boosters/LuckyAttemptRemoteConfig.h"
#include "game/data/config/boosters/MagicWandRemoteConfig.h"
#include "game/data/config/boosters/NoEgpRemoteConfig.h"
#include "game/data/config/boosters/PlayerLivesRemoteConfig.h"
#include "game/data/config/boosters/PowerUpRemoteConfig.h"
#include "game/data/config/boosters/PurchasableSlotRemoteConfig.h"
#include "game/data/config/boosters/RetryRemoteConfig.h"
#include "game/data/config/events/BlockRaceRemoteConfig.h"
#include "game/data/config/events/BombRaceRemoteConfig.h"
#include "game/data/config/events/FirstTryRemoteConfig.h"
#include "game/data/config/events/GemHuntRemoteConfig.h"
#include "game/data/config/events/LiveOpRemoteConfig.h"
#include "game/data/config/events/LocalNotificationsRemoteConfig.h"
#include "game/data/config/events/PiggyRaceRemoteConfig.h"
#include "game/data/config/events/StreakRaceRemoteConfig.h"
#include "game/data/config/levels/AddressableRemoteConfig.h"
#include "game/data/config/levels/AudioRemoteConfig.h"
#include "game/data/config/levels/BlockSpeedRemoteConfig.h"
#include "game/data/config/levels/ColorReductionRemoteConfig.h"
#include "game/data/config/levels/DiagonalWallsRemoteConfig.h"
#include "game/data/config/levels/DynamicDifficultyRemoteConfig.h"
#include "game/data/config/levels/FTUERemoteConfig.h"
#include "game/data/config/levels/GameFeelRemoteConfig.h"
#include "game/data/config/levels/GameFeelv2RemoteConfig.h"
#include "game/data/config/levels/LevelSwapperRemoteConfig.h"
#include "game/data/config/levels/ProgressionRemoteConfig.h"
#include "game/data/config/levels/SceneFlowRemoteConfig.h"
#include "game/data/config/meta/CollectionsRemoteConfig.h"
#include "game/data/config/meta/DailyBonusRemoteConfig.h"
#include "game/data/config/meta/DioramaRemoteConfig.h"
#include "game/data/config/meta/HatsRemoteConfig.h"
#include "game/data/config/meta/LeagueRemoteConfigs.h"
#include "game/data/config/meta/LeaguesRemoteConfig.h"
#include "game/data/config/meta/MainMenuForeshadowingRemoteConfig.h"
#include "game/data/config/meta/MissionsRemoteConfig.h"
#include "game/data/config/meta/SeasonPassRemoteConfig.h"
#include "game/data/config/modes/AllStarArenaRemoteConfigV2.h"
#include "game/data/config/modes/BusMinigameRemoteConfig.h"
#include "game/data/config/modes/PartnerEventRemoteConfig.h"
#include "game/data/config/modes/TreasureIslandRemoteConfig.h"
#include "game/data/config/onboarding/OnboardingOverridesRemoteConfig.h"
#include "game/data/config/onboarding/OnboardingRemoteConfigV2.h"
#include "game/data/config/shop/CoinsRewardedVideoRemoteConfig.h"
#include "game/data/config/shop/CpmSegmentationRemoteConfig.h"
#include "game/data/config/shop/CustomAdRemoteConfig.h"
#include "game/data/config/shop/DynamicShopRemoteConfig.h"
#include "game/data/config/shop/EndOfLevelRewardsRemoteConfig.h"
#include "game/data/config/shop/EndlessOffersMainRemoteConfig.h"
#include "game/data/config/shop/EndlessOffersRemoteConfig.h"
#include "game/data/config/shop/MainMenuNoAdsOfferRemoteConfig.h"
#include "game/data/config/shop/NewUserRemoteConfig.h"
#include "game/data/config/shop/NoAdsAfterFsRemoteConfig.h"
#include "game/data/config/shop/OffersRemoteConfig.h"
#include "game/data/config/shop/PiggyBankRemoteConfig.h"
#include "game/data/config/shop/RVMeterRemoteConfig.h"
#include "game/data/config/shop/RewardsBarRemoteConfig.h"
#include "game/data/config/shop/RewardsRemoteConfig.h"
#include "game/data/config/shop/ShopRemoteConfig.h"
#include "game/data/config/shop/SuperRVRemoteConfig.h"
#include "game/data/config/shop/TimedEOLOfferMainRemoteConfig.h"
#include "game/data/config/shop/TimedEOLOfferRemoteConfig.h"

namespace quillmoor {

/// Everything that the publisher can tune in a running game. Read a value here each time that it is needed:
/// until `isReady` the game's own values stand here, afterwards those that have arrived.
class RemoteConfigsLoader {
 public:
  /// Fills all values with what the publisher says, once at the start. A class that cannot be read keeps the
  /// game's own values, and nothing that fails stops the rest.
  static void InitializeAll();
  /// Called at the end of that, just before `isReady`.
  static engine::Event<> OnRemoteConfigsInitialized;
  static bool isReady;

  static quillmoor::CustomAdRemoteConfig CustomAdRemoteConfig;
  static quillmoor::OffersRemoteConfig OffersRemoteConfig;
  static quillmoor::ColorReductionRemoteConfig ColorReductionRemoteConfig;
  static quillmoor::EGPRemoteConfig EGPRemoteConfig;
  static quillmoor::SceneFlowRemoteConfig SceneFlowRemoteConfig;
  static quillmoor::RewardsBarRemoteConfig RewardsBarRemoteConfig;
  static quillmoor::LiveOpRemoteConfig LiveOpRemoteConfig;
  static quillmoor::DioramaRemoteConfig DioramaRemoteConfig;
  static quillmoor::LeaguesRemoteConfig LeaguesRemoteConfig;
  static quillmoor::SeasonPassRemoteConfig SeasonPassRemoteConfig;
  static quillmoor::RewardsRemoteConfig RewardsRemoteConfig;
  static quillmoor::LevelSwapperRemoteConfig LevelSwapperRemoteConfig;
  static quillmoor::BusMinigameRemoteConfig BusMinigameRemoteConfig;
  static quillmoor::RVMeterRemoteConfig RVMeterRemoteConfig;
  static quillmoor::BlockSpeedRemoteConfig BlockSpeedRemoteConfig;
  static quillmoor::BoosterPricesRemoteConfig BoosterPricesRemoteConfig;
  static quillmoor::DiagonalWallsRemoteConfig DiagonalWallsRemoteConfig;
  static quillmoor::LocalNotificationsRemoteConfig LocalNotificationsRemoteConfig;
  static quillmoor::EndOfLevelRewardsRemoteConfig EndOfLevelRewardsRemoteConfig;
  static quillmoor::BlockRaceRemoteConfig BlockRaceRemoteConfig;
  static quillmoor::StreakRaceRemoteConfig StreakRaceRemoteConfig;
  static quillmoor::PiggyRaceRemoteConfig PiggyRaceRemoteConfig;
  static quillmoor::FirstTryRemoteConfig FirstTryRemoteConfig;
  static quillmoor::BombRaceRemoteConfig BombRaceRemoteConfig;
  static quillmoor::GemHuntRemoteConfig GemHuntRemoteConfig;
  static quillmoor::LeagueBronzeRemoteConfig LeagueBronzeRemoteConfig;
  static quillmoor::LeagueSilverRemoteConfig LeagueSilverRemoteConfig;
  static quillmoor::LeagueGoldRemoteConfig LeagueGoldRemoteConfig;
  static quillmoor::LeagueEmeraldRemoteConfig LeagueEmeraldRemoteConfig;
  static quillmoor::LeagueRubyRemoteConfig LeagueRubyRemoteConfig;
  static quillmoor::LeagueDiamondRemoteConfig LeagueDiamondRemoteConfig;
  static LifeRVRemoteConfig LifeRvRemoteConfig;
  static NewUserRemoteConfig newUserRemoteConfig;
  static CoinsRewardedVideoRemoteConfig coinsRewardedVideoRemoteConfig;
  static ShopRemoteConfig shopRemoteConfig;
  static quillmoor::AddressableRemoteConfig AddressableRemoteConfig;
  static DailyBonusRemoteConfig dailyBonusRemoteConfig;
  static ProgressionRemoteConfig progressionRemoteConfig;
  static PiggyBankRemoteConfig piggyBankRemoteConfig;
  static BoosterSaleRemoteConfig boosterSaleRemoteConfig;
  static BoostersWithRvRemote boostersWithRvRemote;
  static PowerUpRemoteConfig powerUpRemoteConfig;
  static HatsRemoteConfig hatsRemoteConfig;
  static PartnerEventRemoteConfig partnerEventRemoteConfig;
  static PlayerLivesRemoteConfig playerLivesRemoteConfig;
  static RetryRemoteConfig retryRemoteConfig;
  static std::vector<EndlessOffersRemoteConfig> endlesOffersRemoteConfig;
  static EndlessOffersMainRemoteConfig endlesOffersMainRemoteConfig;
  static MagicWandRemoteConfig magicWandRemoteConfig;
  static AllStarArenaRemoteConfigV2 allStarArenaRemoteConfigV2;
  static quillmoor::FTUERemoteConfig FTUERemoteConfig;
  static PurchasableSlotRemoteConfig purchasableSlotRemoteConfig;
  static MainMenuNoAdsOfferRemoteConfig mainMenuNoAdsOfferRemoteConfig;
  static MainMenuForeshadowingRemoteConfig mainMenuForeshadowingRemoteConfig;
  static SuperRVRemoteConfig superRVRemoteConfig;
  static DynamicDifficultyRemoteConfig dynamicDifficultyRemoteConfig;
  static CpmSegmentationRemoteConfig cpmSegmentationRemoteConfig;
  static NoEgpRemoteConfig noEgpRemoteConfig;
  static LuckyAttemptRemoteConfig luckyAttemptRemoteConfig;
  static TimedEOLOfferMainRemoteConfig timedEolOfferMainRemoteConfig;
  static std::vector<TimedEOLOfferRemoteConfig> timedEOLOfferRemoteConfig;
  static MissionsRemoteConfig missionsRemoteConfig;
  static CoinConverterRemoteConfig coinConverterRemoteConfig;
  static CollectionsRemoteConfig collectionsRemoteConfig;
  static BoosterHintRemoteConfig boosterHintRemoteConfig;
  static NoAdsAfterFsRemoteConfig noAdsAfterFsRemoteConfig;
  static GameFeelRemoteConfig gameFeelRemoteConfig;
  static GameFeelv2RemoteConfig gameFeelv2RemoteConfig;
  static TreasureIslandRemoteConfig treasureIslandRemoteConfig;
  static DynamicShopRemoteConfig dynamicShopRemoteConfig;
  static AudioRemoteConfig audioRemoteConfig;
  static OnboardingRemoteConfigV2 onboardingRemoteConfigV2;
  static OnboardingOverridesRemoteConfig onboardingOverridesRemoteConfig;

 private:
  static void FetchAll();
  static void ApplyOnboardingOverrides();
};

}  // namespace quillmoor
