#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/time/DateTime.h"
#include "services/phone/Notifications.h"

namespace quillmoor {

/// A message that the phone shows while the player is away.
struct GameNotification {
  std::optional<int32_t> id;
  std::string title, body, subtitle;
  /// For the game itself, when the player opens it by this notification.
  std::string data;
  /// The id of the channel on which it is sent.
  std::string channel;
  std::optional<int32_t> badgeNumber;
  std::optional<engine::DateTime> deliveryTime;  // local
  std::string smallIcon, largeIcon;
  bool shouldAutoCancel = true;
  /// Minutes around its time in which the phone may choose; 0 for none.
  int32_t restrictedTimeWindow = 0;
  /// Waits again when the player returns before its time. All others are taken back then.
  bool reschedule = false;
  bool isScheduled = false;

  /// The number by which the phone knows a notification. It is the same in every run.
  static int32_t Hash(std::string_view textId);
  /// A number of its own for one without a text id.
  static int32_t NewId(const engine::DateTime& now);

  /// As the phone takes it. Without a time it is due at once.
  services::Notification ForPhone() const;
  static GameNotification FromPhone(const services::Notification& notification);
};

}  // namespace quillmoor
