#include "game/collections/season/UIBonusBankInfo.h"

#include "engine/ui/Label.h"
#include "game/collections/SeasonPass.h"
#include "game/collections/SeasonPassManager.h"

namespace quillmoor {

COMPONENT(UIBonusBankInfo, Popup, _lblKeysToCoins, _keysPerTier, _coinsPerTier)

void UIBonusBankInfo::OnEnable() {
  const SeasonPass* pass = SeasonPassManager::current();
  if (!pass) return;
  const int keys = pass->content().bonusBankKeysPerTier, coins = pass->BonusBankCoinsPerTier();
  _lblKeysToCoins->SetKey("RarivEzor.BonusBank.Info1", keys, coins);
  _keysPerTier->SetNumber(keys);
  _coinsPerTier->SetNumber(coins);
}

}  // namespace quillmoor
