#include "game/events/bombrace/BombRacePlayer.h"

#include "engine/ui/Label.h"
#include "game/events/LiveOpPlayer.h"
#include "game/ui/controls/PlayerPicture.h"

namespace quillmoor {

using namespace engine;

COMPONENT(BombRacePlayer, Component, nameText, _score, scorePopup, _picture)

void BombRacePlayer::Show(const LiveOpPlayer& player, int score) {
  nameText->SetText(player.name());
  nameText->SetStyle(player.premium() ? "bomb-name-premium" : "bomb-name");
  _picture->Owner().SetActive(true);
  _picture->Show(player.skin(), player.accessory());
  _shown = score;
  _score->SetNumber(score);
}

void BombRacePlayer::ShowPlaceholder() {
  nameText->SetText("");
  _score->SetText("?");
  _picture->Owner().SetActive(false);
}

void BombRacePlayer::AnimateScorePopup(int amount) {
  constexpr float kRise = 130;
  _shown += amount;
  _score->SetNumber(_shown);
  _score->Transform().PunchScale(Vector3(0.25f), 0.4f).Play();
  scorePopup->SetText(Format("+{}", amount));
  SceneTransform& text = scorePopup->Transform();
  text.StopMotions();
  text.MoveLocalYTo(kRise, 3).From(0).Play();
  text.ScaleTo(1, 0.25f).From(Vector3(0)).Ease(Ease::OutBack).Play();
  text.ScaleTo(0, 1).Delay(2).Play();
}

}  // namespace quillmoor
