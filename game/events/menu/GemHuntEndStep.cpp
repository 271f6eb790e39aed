#include "game/events/menu/GemHuntEndStep.h"

#include "game/events/LiveOpGroup.h"
#include "game/events/LiveOpManager.h"
#include "game/events/gemhunt/GemHuntOffer.h"
#include "game/events/gemhunt/LOGemHunt.h"

namespace quillmoor {

using namespace engine;

COMPONENT(GemHuntEndStep, MenuStep)

Task<bool> GemHuntEndStep::Run(Ref<PopupQueue>) {
  const Ref<LOGemHunt> hunt = LiveOpManager::Find<LOGemHunt>();
  co_return hunt && hunt->unreadResults() && !hunt->IsDone() && LiveOpGroup::IsBadgeVisible(*hunt) &&
      GemHuntOffer::IsDue();
}

}  // namespace quillmoor
