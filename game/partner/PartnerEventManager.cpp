#include "game/partner/PartnerEventManager.h"

#include "game/data/PlayerProfile.h"

// Switched off until it is built.

namespace quillmoor {

using namespace engine;

using Manager = PartnerEventManager;

void Manager::OnClassLoad() {}
void Manager::Initialize() {}
Manager::Data Manager::GetPartnerData() {
  return nullptr;
}
void Manager::SetCachedEventData(Data, bool, bool) {}

const std::vector<std::shared_ptr<const PartnerEvent>>& Manager::GetAllEvents() {
  static const std::vector<std::shared_ptr<const PartnerEvent>> none;
  return none;
}
std::shared_ptr<const PartnerEvent> Manager::GetCurrentEventView() {
  return nullptr;
}
void Manager::SetEventViewId(const std::string&) {}

bool Manager::HasRequirements() {
  return false;
}
bool Manager::IsEventActive() {
  return false;
}
bool Manager::IsEventInProgress() {
  return false;
}
bool Manager::IsEventFinished() {
  return false;
}
bool Manager::IsEventAnticipation() {
  return false;
}
bool Manager::IsEventSuspended() {
  return false;
}
bool Manager::IsCanCollectToken() {
  return false;
}
bool Manager::isEventAvailableButNotJoined() {
  return false;
}
bool Manager::IsPendingRewards(const std::string&) {
  return false;
}
bool Manager::IsPendingFinalReward() {
  return false;
}
bool Manager::IsCanEventPopupOpen(bool) {
  return false;
}
bool Manager::IsWidgetSyncPending() {
  return false;
}
bool Manager::isInternetAvailable() {
  return false;
}
bool Manager::IsMainMenuSyncSuccess() {
  return false;
}
bool Manager::IsMainMenuSyncCompleted() {
  return false;
}

std::string Manager::GetRemainingTime() {
  return {};
}
double Manager::GetRemainingSeconds() {
  return 0;
}
float Manager::GetAnticipationSeconds() {
  return 0;
}
void Manager::CheckEventEnd() {}
void Manager::TriggerOnEventEnd(bool) {}

int Manager::eventTokens() {
  return PlayerProfile::Instance().partnerEventData().eventTokens;
}
int Manager::tokensToCollect() {
  return PlayerProfile::Instance().partnerEventData().tokensToCollect;
}
void Manager::AddTokens(int amount, bool isTriggerEvent) {
  PlayerProfile::Instance().AddPartnerEventTokens(amount);
  if (isTriggerEvent) onTokenChange();
}
int Manager::TokensForCurrentLevel(bool) {
  return 0;
}
bool Manager::isEventAcknowledged() {
  return false;
}
void Manager::SetAcknowledged() {}
DateTime Manager::joinedEventDateLocal() {
  return {};
}
void Manager::SetJoinedTime() {}
std::string Manager::instanceId() {
  return {};
}

Task<> Manager::MainMenuSyncAsync() {
  co_return;
}
Task<> Manager::IncreasePlayerScoreAsync(std::string, int) {
  co_return;
}
Task<bool> Manager::StartMatchmaking(bool) {
  co_return false;
}
Task<std::optional<Reward>> Manager::ClaimRewardsAsync(std::string, int) {
  co_return std::nullopt;
}
Task<bool> Manager::SyncOnEnd() {
  co_return false;
}
bool Manager::IsEndDue() {
  return false;
}
Task<std::optional<Reward>> Manager::ClaimAllPendingRewards() {
  co_return std::nullopt;
}
Task<std::optional<Reward>> Manager::EndEventAsync() {
  co_return std::nullopt;
}
Reward Manager::TakeLateRewards() {
  return {};
}

Manager::Partnership Manager::GetPartnership(const std::string&) {
  return nullptr;
}
Reward Manager::GetUnclaimedRewards(const std::string&, bool, int) {
  return {};
}
Reward Manager::GetAllUnclaimedRewards(bool) {
  return {};
}
std::vector<Reward> Manager::GetPartnershipRewards(const std::string&) {
  return {};
}
std::vector<SlotRewardBar::InputData> Manager::GetRewardsAndAmounts(
    const oakmere::api::CollabEventPartnership&) {
  return {};
}
Reward Manager::GetFinalPrize() {
  return {};
}
Reward Manager::GetFinalPrizeTooltip() {
  return {};
}
std::string Manager::GetHatSprite() {
  return {};
}
bool Manager::IsPartnershipCompleted(const std::string&) {
  return false;
}
bool Manager::IsPartnershipsCompleted() {
  return false;
}
std::array<int, 4> Manager::GetCurrentPartnershipStages() {
  return {-1, -1, -1, -1};
}
int Manager::GetProgressStage(const std::string&, int) {
  return 0;
}
ProgressElementData Manager::GetProgressElementData(const std::string&) {
  return {};
}
int Manager::GetMaxPartnershipScore(const std::string&) {
  return 2500;
}
std::vector<SlotSymbol> Manager::GetSlotSymbols() {
  return {};
}
std::vector<SlotSymbol> Manager::GetTutorialSlotSymbols() {
  return {};
}

LastSeenProgression Manager::GetLastSeenProgression(const std::string&) {
  return {};
}
void Manager::UpdateLastSeenProgression(const std::string&) {}
void Manager::UpdateLastSeenProgression(const std::string&, const LastSeenProgression&) {}
bool Manager::IsNotificationActive() {
  return false;
}
bool Manager::IsShowReminder() {
  return false;
}
Manager::Partnership Manager::GetReminderPartnership() {
  return nullptr;
}
void Manager::OnReminderShown() {}

}  // namespace quillmoor
