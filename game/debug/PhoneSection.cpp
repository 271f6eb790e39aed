#include "game/debug/PhoneSection.h"

#include "game/debug/menu/DebugNotificationLog.h"
#include "services/phone/FakeNotifications.h"
#include "services/phone/FakeVibrator.h"
#include "services/phone/PhoneServices.h"
#include "services/publisher/Tidewell.h"

namespace quillmoor {

using namespace engine;
using namespace services;

namespace {

void AddFacts(DebugScreen& screen, const PhoneFacts& phone) {
  screen.OpenFoldout("Device information");
  for (const auto& [name, value] : {std::pair("Manufacturer", &phone.maker),
                                    {"Model", &phone.model},
                                    {"Advertising id", &phone.advertisingId},
                                    {"Vendor id", &phone.vendorId},
                                    {"Attribution id", &phone.attributionId},
                                    {"SDK version", &phone.sdkVersion}})
    screen.AddLabel(Format("{}: {}", name, *value));
  screen.CloseFoldout();
}

}  // namespace

void PhoneSection::Build(DebugScreen& screen) {
  screen.OpenFoldout("Notifications", true);
  screen.AddButton("Show scheduled notifications", [] {
    services::Tidewell::ThePanel().Close();
    DebugNotificationLog::Show();
  });
  if (const auto notifications =
          std::dynamic_pointer_cast<FakeNotifications>(PhoneServices::TheNotifications())) {
    for (const Notification& waiting : notifications->Pending()) {
      screen.AddLabel(Format("{}  {}: {}", waiting.time.ToLocal().ToText(), waiting.title, waiting.body));
    }
    for (const Notification& shown : notifications->Shown()) {
      screen.AddButton("Open: " + shown.title, [notifications, id = shown.id] { notifications->Open(id); });
    }
  }
  screen.CloseFoldout();
  screen.OpenFoldout("Vibrations", true);
  if (const auto vibrator = std::dynamic_pointer_cast<FakeVibrator>(PhoneServices::TheVibrator())) {
    for (const FakeVibrator::Entry& entry : vibrator->Entries()) {
      screen.AddLabel(Format("{} s  {}", static_cast<int>(entry.time), entry.text));
    }
  }
  screen.CloseFoldout();
  if (const auto& phone = PhoneServices::ThePhone()) AddFacts(screen, phone->Facts());
}

}  // namespace quillmoor
