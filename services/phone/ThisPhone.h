#pragma once

#include <memory>

#include "services/phone/Notifications.h"
#include "services/phone/Phone.h"
#include "services/phone/Vibrator.h"

namespace services {

/// The phone on which the game runs. The program fills it once at its start; tests put in what they need. Null
/// where there is none.
class ThisPhone {
 public:
  static std::shared_ptr<Phone>& ThePhone();
  static std::shared_ptr<Vibrator>& TheVibrator();
  static std::shared_ptr<Notifications>& TheNotifications();
  static void Clear();
};

}  // namespace services
