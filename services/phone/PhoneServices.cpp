#include "services/phone/PhoneServices.h"

namespace services {

namespace {
struct All {
  std::shared_ptr<Phone> phone;
  std::shared_ptr<Vibrator> vibrator;
  std::shared_ptr<Notifications> notifications;
};
All& Everything() {
  static All all;
  return all;
}
}  // namespace

std::shared_ptr<Phone>& PhoneServices::ThePhone() {
  return Everything().phone;
}
std::shared_ptr<Vibrator>& PhoneServices::TheVibrator() {
  return Everything().vibrator;
}
std::shared_ptr<Notifications>& PhoneServices::TheNotifications() {
  return Everything().notifications;
}
void PhoneServices::Clear() {
  Everything() = All();
}

}  // namespace services
