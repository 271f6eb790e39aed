#include "game/ui/controls/CoinCountUI.h"

#include "engine/ui/Label.h"
#include "game/core/text/StringUtils.h"
#include "game/data/PlayerProfile.h"

namespace quillmoor {

using namespace engine;

COMPONENT(CoinCountUI, Component, coinText)

void CoinCountUI::OnEnable() {
  PlayerProfile::Instance().OnCoinsChanged.Add({*this, &CoinCountUI::ShowCoins});
  // What changed while it was away.
  ShowCoins();
}

void CoinCountUI::OnDisable() {
  PlayerProfile::Instance().OnCoinsChanged.Remove({*this, &CoinCountUI::ShowCoins});
}

void CoinCountUI::ShowCoins() {
  if (!coinText) coinText = Owner().Find<Label>();
  const double coins = PlayerProfile::Instance().currencyData().coins;
  if (coinText) coinText->SetText(StringUtils::AbbreviateNumber(coins, false, true));
}

}  // namespace quillmoor
