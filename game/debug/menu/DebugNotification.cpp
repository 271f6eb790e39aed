#include "game/debug/menu/DebugNotification.h"

#include "engine/time/DeviceFormat.h"
#include "engine/ui/Label.h"
#include "game/core/TrustedTime.h"
#include "game/core/notifications/GameNotification.h"
#include "game/core/text/StringUtils.h"

namespace quillmoor {

using namespace engine;

COMPONENT(DebugNotification, Component, titleText, bodyText, idText, deliveryText, remainingText, channelText,
          groupText)

void DebugNotification::Draw(const GameNotification& notification) {
  const auto& due = notification.deliveryTime;
  titleText->SetText(notification.title);
  bodyText->SetText(notification.body);
  idText->SetText("ID: " + (notification.id ? std::to_string(*notification.id) : ""));
  deliveryText->SetText(due ? DeviceFormat::DateAndTime(*due) : "");
  remainingText->SetText(due ? StringUtils::FormatTimeSpan(*due - TrustedTime::datetimeLocal(),
                                                           StringUtils::TimeFormat::TwoLargestDenominations)
                             : "");
  channelText->SetText(Format("Window: {}m", notification.restrictedTimeWindow));
  groupText->SetText("Group: " + notification.channel);
}

}  // namespace quillmoor
