#include "game/meta/luck/LuckyAttemptCollectionBox.h"

#include "engine/animation/Animator.h"
#include "engine/sound/SoundDevice.h"
#include "engine/world/Camera.h"
#include "game/core/haptics/Haptics.h"
#include "game/ui/collect/CollectEffects.h"
#include "game/ui/collect/CollectUI.h"

namespace quillmoor {

using namespace engine;

COMPONENT(LuckyAttemptCollectionBox, Component, _animator, _rewardTarget)

namespace {

Ref<LuckyAttemptCollectionBox> instance;

}  // namespace

void LuckyAttemptCollectionBox::Awake() {
  instance = *this;
  _animator->Owner().SetActive(false);
}

void LuckyAttemptCollectionBox::FlyRewardToBox(const Reward& reward, Vector3 startPosition,
                                               SceneObject& parent) {
  if (instance) instance->Fly(reward, parent.Transform().ToWorld(startPosition)).Forget();
}

void LuckyAttemptCollectionBox::FlyFromBoard(const Reward& reward, Vector3 place) {
  const Ref<Camera> camera = Camera::Main();
  if (!instance || !camera) return;
  const Vector3 screen = camera->Lens().WorldToScreen(place);
  instance->Fly(reward, {screen.x, screen.y, 0}).Forget();
}

Task<> LuckyAttemptCollectionBox::Fly(Reward reward, Vector3 start) {
  co_await CancelledBy(Life());
  const Ref<CollectEffects> effects = CollectEffects::Instance();
  if (!effects) co_return;
  Open();
  constexpr float kBetween = 0.25f;
  const float delay = kBetween * static_cast<float>(_flyingParticles++);
  if (delay > 0) co_await Seconds(delay);
  const Ref<CollectUI> item = effects->CollectReward(reward, start, _rewardTarget);
  if (item) co_await item->WaitForCompletion();
  _animator->Trigger("Collect");
  SoundDevice::Current()->Play("sounds/coin");
  Haptics::HapticLight();
  if (--_flyingParticles == 0) Close().Forget();
}

void LuckyAttemptCollectionBox::Open() {
  _closing.Cancel();
  _animator->Owner().SetActive(true);
  if (!std::exchange(_drawerIsOpeningOrOpen, true)) _animator->Trigger("Open");
}

Task<> LuckyAttemptCollectionBox::Close() {
  co_await CancelledBy(_closing.Restart());
  constexpr float kRest = 0.5f;
  co_await Seconds(kRest);
  _drawerIsOpeningOrOpen = false;
  _animator->Trigger("Close");
  co_await Until([this] { return _animator->CurrentState() == "Closed"; });
  _animator->Owner().SetActive(false);
}

}  // namespace quillmoor
