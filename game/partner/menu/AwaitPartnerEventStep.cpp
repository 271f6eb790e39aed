#include "game/partner/menu/AwaitPartnerEventStep.h"

#include "game/partner/menu/RequestPartnerEventStep.h"

namespace quillmoor {

using namespace engine;

COMPONENT(AwaitPartnerEventStep, MenuStep, _longest)

Task<bool> AwaitPartnerEventStep::Run(Ref<PopupQueue>) {
  const Ref<RequestPartnerEventStep> request = FindFirst<RequestPartnerEventStep>();
  const double end = Clock::Now() + _longest;
  co_await Until([request, end] { return !request || !request->IsWaiting() || Clock::Now() >= end; });
  co_return false;
}

}  // namespace quillmoor
