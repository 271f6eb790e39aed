#include "services/phone/ThisPhone.h"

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

std::shared_ptr<Phone>& ThisPhone::ThePhone() {
  return Everything().phone;
}
std::shared_ptr<Vibrator>& ThisPhone::TheVibrator() {
  return Everything().vibrator;
}
std::shared_ptr<Notifications>& ThisPhone::TheNotifications() {
  return Everything().notifications;
}
void ThisPhone::Clear() {
  Everything() = All();
}

}  // namespace services
