#include "game/settings/SettingsMergeButton.h"

#include "engine/ui/Label.h"

namespace quillmoor {

using namespace engine;

COMPONENT(SettingsMergeButton, Component, _levelText, _coinsText)

void SettingsMergeButton::Setup(const AccountPreview& preview) {
  _levelText->SetNumber(preview.levelNum + 1);
  _coinsText->SetNumber(preview.coins);
}

}  // namespace quillmoor
