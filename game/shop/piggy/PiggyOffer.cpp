#include "game/shop/piggy/PiggyOffer.h"

#include "engine/EnumNames.h"
#include "game/core/SavedFiles.h"
#include "game/core/TrustedTime.h"
#include "game/core/web/ConnectionManager.h"
#include "game/data/PlayerProfile.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/shop/PiggyBankRemoteConfig.h"
#include "game/shop/live/OfferTrackingHelper.h"
#include "game/shop/piggy/PiggyManager.h"

namespace quillmoor {

using namespace engine;

namespace {

constexpr const char* _piggyImpressionCountKey = "PiggyImpressionCount";
constexpr const char* kLastReminder = "LastPiggyPanelShowTime";

/// Ignores a last reminder in the future, which was saved while the device time was wrong.
bool WasRemindedWithin(double minutes) {
  const auto last = DateTime::Read(SavedFiles::Preferences().GetText(kLastReminder), "O");
  if (!last) return false;
  const double passed = (TrustedTime::datetimeLocal() - *last).TotalMinutes();
  return passed >= 0 && passed < minutes;
}

}  // namespace

bool PiggyOffer::CanShowPiggy() {
  const PiggyBankRemoteConfig& config = RemoteConfigsLoader::piggyBankRemoteConfig;
  return config.piggyBankReminder && PiggyManager::IsFull() &&
         PlayerProfile::Instance().currencyData().coins <= config.piggyReminderCoinCheck &&
         !WasRemindedWithin(config.piggyReminderTimer);
}

void PiggyOffer::OnReminded() {
  SavedFiles::Preferences().SetText(kLastReminder, TrustedTime::datetimeLocal().Write("O"));
}

void PiggyOffer::OnShown(PiggyTriggerLocation trigger) {
  Preferences& preferences = SavedFiles::Preferences();
  preferences.SetInt(_piggyImpressionCountKey, preferences.GetInt(_piggyImpressionCountKey) + 1);
  _piggyTriggerLocation = trigger;
  SendFunnelData(PiggyAnalyticsOfferStep::OfferPopUp);
  SendFunnelData(PiggyAnalyticsOfferStep::OfferImpression);
}

void PiggyOffer::OnPaid(const std::string& productId) {
  Track(PiggyAnalyticsOfferStep::OfferPurchaseConfirm, productId);
  SavedFiles::Preferences().SetInt(_piggyImpressionCountKey, 0);
}

void PiggyOffer::SendFunnelData(PiggyAnalyticsOfferStep step) {
  Track(step, PiggyManager::productId());
}

void PiggyOffer::Track(PiggyAnalyticsOfferStep step, const std::string& productId) {
  if (!ConnectionManager::isConnected()) return;
  OfferTrackingHelper::TrackOwnOffer(
      {.name = "Piggy",
       .trigger = std::string(NameOf(_piggyTriggerLocation)),
       .impressions = SavedFiles::Preferences().GetInt(_piggyImpressionCountKey),
       .productId = productId},
      static_cast<int>(step));
}

}  // namespace quillmoor
