#include "game/collections/season/UIBonusBank.h"

#include "engine/content/Template.h"
#include "engine/ui/Label.h"
#include "game/collections/SeasonPass.h"
#include "game/collections/SeasonPassManager.h"
#include "game/collections/season/UIBonusBankInfo.h"
#include "game/core/haptics/Haptics.h"
#include "game/ui/controls/UIProgressBarSliced.h"

namespace quillmoor {

using namespace engine;

COMPONENT(UIBonusBank, Component, lblExplanation, _progressBar, imgLock)
OPERATIONS(UIBonusBank, OnClick)

void UIBonusBank::Redraw() {
  const SeasonPass& pass = *SeasonPassManager::current();
  const bool isOpen = pass.IsPurchased(pass.bonusBankRequiredTrack());
  imgLock->SetActive(!isOpen);
  _progressBar->SetProgress(pass.bonusBankCoinsCurrent(), pass.bonusBankCoinsMaximum());
  const std::string access = isOpen ? "Unlocked" : "Locked";
  const char* state = !pass.bonusBankReached() ? "Unreached" : pass.bonusBankFull() ? "Full" : "InProgress";
  lblExplanation->SetKey("RarivEzor.BonusBank." + access + state, pass.BonusBankCoinsPerTier(),
                         pass.content().bonusBankKeysPerTier);
}

void UIBonusBank::OnClick() {
  if (!SeasonPassManager::available() || FindFirst<UIBonusBankInfo>()) return;
  Haptics::HapticLight();
  Template::Load("season/bank-info")->Show();
}

}  // namespace quillmoor
