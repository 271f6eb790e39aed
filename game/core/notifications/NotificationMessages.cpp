#include "game/core/notifications/NotificationMessages.h"

#include "game/core/localization/Localization.h"
#include "game/core/text/StringUtils.h"

namespace quillmoor {

using namespace engine;

namespace {

const std::string& Message(const std::string& key) {
  return Localization::GetTranslation("Notifications.Message." + key);
}

std::string InLargestUnit(TimeSpan duration) {
  return StringUtils::FormatTimeSpan(duration, StringUtils::TimeFormat::LargestDenomination);
}

}  // namespace

const std::string& NotificationMessages::GetDailyBonusAvailableMessage() {
  return Message("Body.DailyBonus");
}
const std::string& NotificationMessages::GetPartnerEventStartMessage() {
  return Message("Body.CoOpEvent1");
}
const std::string& NotificationMessages::GetPartnerEventEnd24HMessage() {
  return Message("Body.CoOpEvent2");
}
const std::string& NotificationMessages::GetPartnerEventEnd1HMessage() {
  return Message("Body.CoOpEvent3");
}
const std::string& NotificationMessages::GetLivesRefillMessage() {
  return Message("Lives");
}
const std::string& NotificationMessages::GetAllStarArena24hEndMessage() {
  return Message("Body.AllStar2");
}
const std::string& NotificationMessages::GetAllStarArena1hEndMessage() {
  return Message("Body.AllStar3");
}
const std::string& NotificationMessages::GetAllStarArenaAlmostUnlockedMessage() {
  return Message("Body.AllStar1");
}

std::string NotificationMessages::GetLiveOpStartMessage(std::string_view displayName, TimeSpan duration) {
  return Format("{} {}, {} {}", displayName, Message("Events.Start.A"), InLargestUnit(duration),
                Message("Events.Start.B"));
}

std::string NotificationMessages::GetLiveOpExpiringMessage(std::string_view displayName, TimeSpan duration) {
  return Format("{} {} {}!", displayName, Message("Events.End"), InLargestUnit(duration));
}

}  // namespace quillmoor
