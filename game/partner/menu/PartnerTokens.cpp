#include "game/partner/menu/PartnerTokens.h"

#include "game/data/PlayerProfile.h"
#include "game/partner/PartnerEventManager.h"
#include "game/partner/PartnerEventUtility.h"
#include "game/partner/screens/PartnerEventWidget.h"

namespace quillmoor {

using namespace engine;

COMPONENT(PartnerTokens, MenuBadge)

bool PartnerTokens::HasSomethingToCollect() const {
  return PartnerEventManager::CanCollectToken() && PartnerEventManager::tokensToCollect() > 0;
}

Task<> PartnerTokens::Collect() {
  const int tokens = PartnerEventManager::tokensToCollect();
  PlayerProfile::Instance().SetPartnerEventTokensToCollect(0);
  PartnerEventManager::AddTokens(tokens, true);
  PartnerEventUtility::SendTransaction(tokens, 0, PlacementType::LevelComplete, "LevelComplete");
  if (const Ref<PartnerEventWidget> badge = FindFirst<PartnerEventWidget>()) co_await badge->Collect(tokens);
}

}  // namespace quillmoor
