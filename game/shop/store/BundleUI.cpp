#include "game/shop/store/BundleUI.h"

#include "engine/ui/Label.h"
#include "game/ui/PriceTapGuard.h"

namespace quillmoor {

using namespace engine;

COMPONENT(BundleUI, Component, costText, rewardText)
OPERATIONS(BundleUI, Click)

void BundleUI::Init(int cost, int reward, OnClick onClick) {
  _cost = cost;
  _reward = reward;
  _onClick = std::move(onClick);
  costText->SetNumber(cost);
  rewardText->SetText(Format("x{}", reward));
}

void BundleUI::Click() {
  if (Owner().Find<PriceTapGuard>()->IsRead(_cost == 0)) _onClick(_cost, _reward, *this);
}

}  // namespace quillmoor
