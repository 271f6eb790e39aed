#pragma once

#include "engine/ui/Label.h"
#include "game/flow/GameFlowManager.h"
#include "game/ui/controls/StatusBarCoins.h"
#include "tests/game/flow/FullGame.h"

namespace quillmoor {

/// Base class of tests that record each number on the menu's coin counter.
class RecordedCoinCounter : public FullGame {
 protected:
  void OnFrame() override {
    const bool isMenu = engine::Scenes::Active().Name() == GameFlowManager::MAIN_MENU_SCENE;
    const engine::Ref<StatusBarCoins> bar =
        isMenu ? StatusBarCoins::Instance() : engine::Ref<StatusBarCoins>();
    if (!bar) return;
    std::string digits = bar->coinsText->Text();
    std::erase(digits, ',');
    const int coins = std::stoi(digits);
    if (_counted.empty() || _counted.back() != coins) _counted.push_back(coins);
  }

  std::vector<int> _counted;
};

}  // namespace quillmoor
