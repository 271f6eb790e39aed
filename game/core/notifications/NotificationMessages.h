#pragma once

#include <string>
#include <string_view>

#include "engine/time/TimeSpan.h"

namespace quillmoor {

/// The texts of notifications, in the player's language.
class NotificationMessages {
 public:
  static const std::string& GetDailyBonusAvailableMessage();
  static const std::string& GetPartnerEventStartMessage();
  static const std::string& GetPartnerEventEnd24HMessage();
  static const std::string& GetPartnerEventEnd1HMessage();
  static const std::string& GetLivesRefillMessage();
  static const std::string& GetAllStarArena24hEndMessage();
  static const std::string& GetAllStarArena1hEndMessage();
  static const std::string& GetAllStarArenaAlmostUnlockedMessage();
  /// `displayName` is the event's name as players see it.
  static std::string GetLiveOpStartMessage(std::string_view displayName, engine::TimeSpan duration);
  static std::string GetLiveOpExpiringMessage(std::string_view displayName, engine::TimeSpan duration);
};

}  // namespace quillmoor
