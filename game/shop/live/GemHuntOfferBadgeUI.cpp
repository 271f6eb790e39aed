#include "game/shop/live/GemHuntOfferBadgeUI.h"

#include "game/data/PlayerProfile.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/events/GemHuntRemoteConfig.h"
#include "game/events/LiveOpManager.h"
#include "game/events/gemhunt/LOGemHunt.h"

namespace quillmoor {

COMPONENT(GemHuntOfferBadgeUI, OfferBadgeUI)

bool GemHuntOfferBadgeUI::IsDue() {
  const LOGemHunt* hunt = LiveOpManager::GetActive<LOGemHunt>();
  return hunt && hunt->joinedCurrentInstance() && !hunt->enoughPickaxesToComplete() &&
         PlayerProfile::Instance().levelData().levelNum + 1 >=
             RemoteConfigsLoader::gemHuntRemoteConfig.gemHuntOfferMinLevel;
}

engine::TimeSpan GemHuntOfferBadgeUI::TimeLeft() const {
  const LOGemHunt* hunt = LiveOpManager::GetActive<LOGemHunt>();
  return hunt ? hunt->activeTimeRemaining() : engine::TimeSpan();
}

}  // namespace quillmoor
