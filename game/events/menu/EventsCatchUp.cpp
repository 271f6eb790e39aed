#include "game/events/menu/EventsCatchUp.h"

#include "game/data/PlayerProfile.h"
#include "game/events/LiveOpGroup.h"
#include "game/events/LiveOpManager.h"

namespace quillmoor {

using namespace engine;

COMPONENT(EventsCatchUp, MenuStep)

Task<bool> EventsCatchUp::Run(Ref<PopupQueue>) {
  // A level that the end of the game has cut off is lost. That is old, and makes no copy the newer one.
  const Finally asBefore = PlayerProfile::Instance().liveOpData().KeepDates();
  for (const Ref<LiveOp>& event : LiveOpManager::liveOps()) {
    event->SimulateTimeAway();
    if (!event->active() || !event->inGame()) continue;
    event->ReportLoss();
    event->Save();
  }
  for (const Ref<LiveOpGroup>& row : FindAll<LiveOpGroup>()) row->UpdateBadges();
  co_return false;
}

}  // namespace quillmoor
