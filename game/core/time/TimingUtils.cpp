#include "game/core/time/TimingUtils.h"

namespace quillmoor {

using namespace engine;

namespace {

Task<> CallAfter(float seconds, Action<> action) {
  co_await Seconds(seconds);
  action();
}

}  // namespace

void TimingUtils::DelayedCall(Action<> onTimeout, int timeDelay) {
  if (timeDelay <= 1) return onTimeout();
  CallAfter(static_cast<float>(timeDelay - 1), std::move(onTimeout)).Forget();
}

Task<> TimingUtils::CheckTimeout(std::function<bool()> isReady, int timeOut) {
  const auto limit = static_cast<float>(std::max(1, timeOut));
  for (float elapsed = 0; !isReady(); co_await NextFrame()) {
    elapsed += Clock::DeltaTime();
    if (elapsed >= limit) co_return;
  }
}

}  // namespace quillmoor
