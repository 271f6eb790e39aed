#include "game/partner/screens/PartnerEventTimer.h"

#include "game/partner/PartnerEventManager.h"
#include "game/ui/View.h"
#include "game/ui/text/CountdownLabel.h"

namespace quillmoor {

using namespace engine;
using Event = PartnerEventManager;

COMPONENT(PartnerEventTimer, Component)

void PartnerEventTimer::Awake() {
  _screen = Owner().FindAbove<View>();
  const Ref<CountdownLabel> clock = Owner().Find<CountdownLabel>();
  clock->onTick.Add({*this, &PartnerEventTimer::OnTick});
  clock->Count([] { return TimeSpan::FromSeconds(Event::GetRemainingSeconds()); });
}

void PartnerEventTimer::OnTick() {
  if (!_screen->isVisible() || Event::GetRemainingSeconds() > 0) return;
  Event::CheckEventEnd();
  if (Event::IsEventFinished()) Event::TriggerOnEventEnd(true);
}

}  // namespace quillmoor
