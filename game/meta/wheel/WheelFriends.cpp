#include "game/meta/wheel/WheelFriends.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/world/ModelView.h"
#include "engine/world/StageView.h"

namespace quillmoor {

using namespace engine;

COMPONENT(WheelFriends, Component, _stage, _waiting, _hoping, _fearing, _hiding, _cheering, _calmClip,
          _cheerClip, _lift, _hope, _fear, _hide)

void WheelFriends::MoveToHeight(float height) {
  Transform().MoveLocalYTo(height, 0.3f).Ease(Ease::OutBack).Play();
}

void WheelFriends::SetMood(Mood mood) {
  if (mood == Mood::Waiting) MoveToHeight(_lift);
  if (!_stage->Stage()) return;
  const std::vector<int>* const faces[] = {&_waiting, &_hoping, &_fearing, &_hiding, &_cheering};
  const std::vector<int>& wanted = *faces[static_cast<size_t>(mood)];
  const auto friends = _stage->Stage()->FindAllBelow<ModelView>();
  for (size_t i = 0; i < std::min(friends.size(), wanted.size()); ++i) friends[i]->face = wanted[i];
  if (mood != Mood::Waiting && mood != Mood::Cheering) return;
  _watching.Cancel();
  for (const Ref<ClipPlayer>& player : _stage->Stage()->FindAllBelow<ClipPlayer>())
    player->Play(mood == Mood::Cheering ? _cheerClip : _calmClip);
}

void WheelFriends::OnSpinStarted(float seconds) {
  MoveToHeight(0);
  ChangeMoods(seconds).Forget();
}

Task<> WheelFriends::ChangeMoods(float seconds) {
  co_await CancelledBy(_watching.Restart());
  co_await Seconds(seconds - _hope);
  SetMood(Mood::Hoping);
  co_await Seconds(_hope - _fear);
  SetMood(Mood::Fearing);
  co_await Seconds(_fear - _hide);
  SetMood(Mood::Hiding);
}

}  // namespace quillmoor
