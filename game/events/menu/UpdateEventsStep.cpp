#include "game/events/menu/UpdateEventsStep.h"

#include "game/data/PlayerProfile.h"
#include "game/events/LiveOpGroup.h"
#include "game/events/LiveOpManager.h"

namespace quillmoor {

using namespace engine;

COMPONENT(UpdateEventsStep, MenuStep)

Task<bool> UpdateEventsStep::Run(Ref<PopupQueue>) {
  // Keep the record's dates: the level was lost earlier, so this must not make the copy newer than another
  // device's.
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
