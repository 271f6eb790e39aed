#include "game/ui/OpeningTapGuard.h"

#include <algorithm>

#include "engine/content/Template.h"
#include "engine/ui/Input.h"
#include "engine/ui/RapidTaps.h"

namespace quillmoor {

using namespace engine;

COMPONENT(OpeningTapGuard, Component, _atLeast, _isFree)

void OpeningTapGuard::Begin(float seconds) {
  Listen(seconds).Forget();
}

Task<> OpeningTapGuard::Listen(float seconds) {
  co_await CancelledBy(_waiting.Restart());
  if (!_pane) _pane = Template::Load("ui/pane")->MakeCopy(Owner());
  _pane->SetActive(true);
  co_await Until(Calm(std::max(seconds, _atLeast), _isFree));
  _pane->SetActive(false);
}

std::function<bool()> OpeningTapGuard::Calm(float seconds, bool isFree) {
  constexpr double kUnread = 0.5;
  return [isFree, stands = Clock::Now() + seconds, rests = Clock::Now() + kUnread]() mutable {
    if (Input::WentDown()) rests = std::max(rests, Clock::Now() + RapidTaps::kHurried);
    const double timeout = isFree ? RapidTaps::kMoment : RapidTaps::kTimeout;
    return Clock::Now() >= std::max(stands, std::min(rests, stands + timeout));
  };
}

}  // namespace quillmoor
