#include "game/shop/ads/AdAnswer.h"

namespace quillmoor {

using namespace engine;

AdAnswer::OnComplete AdAnswer::Once(OnComplete onComplete, float patience) {
  const std::shared_ptr<AdAnswer> answer = MakeLiving<AdAnswer>(std::move(onComplete));
  GiveUp(answer, patience).Forget();
  return {*answer, [answer](bool isSuccess) { answer->Give(isSuccess); }};
}

Task<> AdAnswer::GiveUp(std::shared_ptr<AdAnswer> answer, float patience) {
  const double end = Clock::RealNow() + patience;
  while (!answer->_isGiven && Clock::RealNow() < end) co_await NextFrame();
  if (answer->_isGiven) co_return;
  Log::Warning("An ad has not answered; the game goes on without it.");
  answer->Give(false);
}

void AdAnswer::Give(bool isSuccess) {
  if (!std::exchange(_isGiven, true)) std::exchange(_onComplete, nullptr)(isSuccess);
}

}  // namespace quillmoor
