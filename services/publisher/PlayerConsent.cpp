#include "services/publisher/PlayerConsent.h"

#include "engine/time/Device.h"
#include "engine/ui/Interface.h"
#include "services/publisher/ConfirmationWindow.h"

namespace services {

using namespace engine;

namespace {
constexpr const char* kKey = "consent.tracking";
}

TrackingStatus PlayerConsent::Status() const {
  if (!_preferences.Has(kKey)) return TrackingStatus::NotDetermined;
  return _preferences.GetInt(kKey) == 1 ? TrackingStatus::Authorized : TrackingStatus::Denied;
}

Task<bool> PlayerConsent::Ask() {
  if (!answer && !Interface::Exists())
    co_return MayTrack();  // there is no screen on which the player could answer
  const bool isYes = answer ? answer()
                            : co_await ConfirmationWindow::Ask(
                                  "Privacy", "May the game tell its makers how it is played?", "Yes");
  _preferences.SetInt(kKey, isYes ? 1 : 0);
  _preferences.Save();
  co_return isYes;
}

Task<> PlayerConsent::AskForRating() {
  constexpr const char* kKey = "ratingAsked";
  if (_preferences.GetInt(kKey) != 0) co_return;
  _preferences.SetInt(kKey, 1);
  const bool isYes =
      co_await ConfirmationWindow::Ask("Rating", "Here the phone would ask for a rating.", "5 stars");
  Log::Information(isYes ? "The player rated the game." : "The player did not rate the game.");
}

std::string PlayerConsent::CountryCode() {
  const std::string& locale = Device::Locale();
  const size_t start = locale.find_last_of("_-");
  const std::string region = start == std::string::npos ? "" : locale.substr(start + 1);
  return region.size() == 2 ? region : "";
}

}  // namespace services
