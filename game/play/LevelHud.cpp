#include "game/play/LevelHud.h"

#include "engine/ui/Label.h"
#include "game/data/PlayerProfile.h"
#include "game/menu/settings/SettingsManager.h"

namespace quillmoor {

using namespace engine;

COMPONENT(LevelHud, Component, coinCount)
OPERATIONS(LevelHud, OpenSettings)

void LevelHud::Awake() {
  PlayerProfile::Instance().OnCoinsChanged.Add({*this, &LevelHud::ShowCoins});
}

void LevelHud::Start() {
  ShowCoins();
}

void LevelHud::ShowCoins() {
  coinCount->SetNumber(PlayerProfile::Instance().currencyData().coins);
}

void LevelHud::OpenSettings() {
  SettingsManager::Open();
}

}  // namespace quillmoor
