#include "game/events/EventDate.h"

#include "game/core/time/SerialDateTime.h"

namespace quillmoor {

bool EventDate::IsSet() const {
  return SerialDateTime::IsValid(*this);
}

std::string EventDate::ToText() const {
  return IsSet() ? SerialDateTime(*this).ToStringUTC() : "";
}

bool EventDate::FromText(std::string_view text) {
  *this = SerialDateTime::FromString(text).dateTimeUTC();
  return true;
}

}  // namespace quillmoor
