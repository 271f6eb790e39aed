#include "game/meta/wand/MagicWandUIBar.h"

#include "game/core/haptics/Haptics.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/boosters/MagicWandRemoteConfig.h"
#include "game/menu/MainMenuController.h"
#include "game/meta/wand/MagicWandCells.h"
#include "game/meta/wand/MagicWandProgressItem.h"

namespace quillmoor {

using namespace engine;

COMPONENT(MagicWandUIBar, IMagicWandUIBar, _cell, _cells)
OPERATIONS(MagicWandUIBar, OnPressed)

bool MagicWandUIBar::IsSelected() const {
  const MagicWandRemoteConfig& config = RemoteConfigsLoader::magicWandRemoteConfig;
  return config.v3Enabled && !config.v2Enabled;
}

void MagicWandUIBar::Draw() {
  MagicWandCells::Make(_progressItems, _cell, _cells);
  for (size_t i = 0; i < _progressItems.size(); ++i) _progressItems[i]->SetProgress(static_cast<int>(i) + 1);
}

void MagicWandUIBar::OnPressed() {
  Haptics::HapticMedium();
  MainMenuController::Instance()->QueuePopup("wand/MagicWand_v3_info", 10);
}

}  // namespace quillmoor
