#include "services/publisher/PlayerConsent.h"

#include "services/publisher/AskWindow.h"

namespace services {

using namespace engine;

Task<bool> PlayerConsent::Ask() {
  const bool isYes = co_await AskWindow::Ask("Privacy", "May the game tell its makers how it is played?", "Yes");
  _preferences.SetInt(kKey, isYes ? 1 : 0);
  _preferences.Save();
  co_return isYes;
}

Task<> PlayerConsent::AskForRating() {
  const bool isYes = co_await AskWindow::Ask("Rating", "Here the phone would ask for a rating.", "5 stars");
  Log::Information(isYes ? "The player rated the game." : "The player did not rate the game.");
}

}  // namespace services
