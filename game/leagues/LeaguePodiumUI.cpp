#include "game/leagues/LeaguePodiumUI.h"

#include "engine/sound/SoundDevice.h"
#include "engine/ui/Label.h"
#include "game/ui/controls/PlayerPicture.h"

namespace quillmoor {

using namespace engine;

COMPONENT(LeaguePodiumUI, Component, place, _username, _rewardAmount, _avatar)

void LeaguePodiumUI::SetData(const DefaultScorable& scorable, int coinsAmount, bool isPlayer) {
  _username->SetText(scorable.name);
  _username->SetStyle(isPlayer ? "podium-own-name" : "podium-name");
  _rewardAmount->SetNumber(coinsAmount);
  _avatar->Show(scorable.avatarID, scorable.accessoryID);
}

void LeaguePodiumUI::Hop() {
  constexpr float kFirst = 0.15f, kBetween = 0.12f, kSeconds = 0.4f;
  constexpr int kPlaces = 3;
  const auto turn = static_cast<float>(kPlaces - place);
  const float delay = kFirst + kBetween * turn;
  const Vector3 behindStep(0, -190, 0);
  SceneTransform& figure = _avatar->Transform();
  figure.StopMotions();
  figure.MoveLocalTo(Vector3(0), kSeconds).From(behindStep).DelayAtStart(delay).Ease(Ease::OutBack).Play();
  SoundDevice::Current()->Play("sounds/pop", {.volume = 0.6f, .pitch = 1 + 0.12f * turn, .delay = delay});
}

}  // namespace quillmoor
