#include "game/play/result/FullTrayAnimation.h"

#include <algorithm>

#include "engine/animation/ClipPlayer.h"
#include "engine/content/Template.h"
#include "engine/ui/Box.h"
#include "engine/world/Camera.h"
#include "engine/world/ModelView.h"
#include "engine/world/StageView.h"
#include "game/board/Block.h"
#include "game/board/level/GameManager.h"
#include "game/board/level/Tray.h"
#include "game/core/view/Colors.h"

namespace quillmoor {

using namespace engine;

COMPONENT(FullTrayAnimation, Component, _view, _bombCount)

namespace {

constexpr float kBetweenSlots = 1.8f;
constexpr int kWorried = 5, kLaughing = 7;  // faces

void SetFace(const Ref<SceneObject>& figure, int face) {
  if (figure) figure->FindBelow<ModelView>()->face = face;
}

}  // namespace

void FullTrayAnimation::Play(int blocksToMoveAside) {
  _jumping.Cancel();
  _bombCount->SetActive(false);
  const Ref<SceneObject> stage = _view->Stage();
  if (!stage) return;
  Figures figures = Fill(*stage);
  const auto jumpers = std::min<ptrdiff_t>(blocksToMoveAside, std::ssize(figures));
  if (jumpers > 0) RepeatJumps({figures.end() - jumpers, figures.end()}).Forget();
}

void FullTrayAnimation::ShowBomb() {
  _jumping.Cancel();
  const Ref<SceneObject> stage = _view->Stage();
  if (!stage) return;
  Template::Load("play/result/bomb-went-off")->Show(*stage);
  _bombCount->SetActive(true);
}

FullTrayAnimation::Figures FullTrayAnimation::Fill(SceneObject& stage) const {
  const Tray& tray = *GameManager::Instance()->tray;
  const float first = -0.5f * kBetweenSlots * static_cast<float>(tray.size - 1);
  Figures figures;
  for (int i = 0; i < tray.size; ++i) {
    const Vector3 place(first + kBetweenSlots * static_cast<float>(i), 0, 0);
    const bool isEnd = i == 0 || i == tray.size - 1;
    SceneObject& slot = Template::Load(isEnd ? "board/tray-end" : "board/tray-middle")->Show(stage);
    slot.Transform().SetLocalPosition(place);
    if (i == tray.size - 1) slot.Transform().SetLocalAngles({0, 180, 0});
    if (i >= std::ssize(tray.Blocks)) continue;
    SceneObject& figure = Template::Load("play/result/sitter")->MakeCopy(stage);
    figure.Transform().SetLocalPosition(place);
    figure.FindBelow<ModelView>()->colour = Colors::Instance()->GetColor(tray.Blocks[i]->colorIndex);
    figure.FindBelow<ClipPlayer>()->SetSpeed(0.85f + 0.1f * static_cast<float>(i % 4));
    figure.SetActive(true);
    figures.push_back(figure);
  }
  // Show longer trays from further away. Update the layout first, because the screen may have opened in this
  // frame.
  constexpr float kRims = 1.1f;
  Box& box = *Owner().Find<Box>();
  box.LayOutNow();
  const float length = kBetweenSlots * static_cast<float>(tray.size) + kRims;
  stage.FindBelow<Camera>()->height = length * box.Size().y / box.Size().x;
  return figures;
}

Task<> FullTrayAnimation::RepeatJumps(Figures jumpers) {
  constexpr float kHigh = 1.2f, kBetween = 0.09f;
  co_await CancelledBy(_jumping.Restart());
  while (true) {
    co_await Seconds(1.1f);
    for (const Ref<SceneObject>& one : jumpers) {
      if (!one) co_return;
      SetFace(one, kLaughing);
      one->Transform().MoveLocalYTo(kHigh, 0.4f).Ease(Ease::OutQuad).Play();
      one->Transform().ScaleTo(0, 0.2f).Delay(0.25f).Ease(Ease::InBack).Play();
      co_await Seconds(kBetween);
    }
    co_await Seconds(1.4f);
    for (const Ref<SceneObject>& one : jumpers) {
      if (!one) co_return;
      one->Transform().ScaleTo(1, 0.15f).Play();
      one->Transform().MoveLocalYTo(0, 0.5f).Ease(Ease::OutBounce).Play();
      SetFace(one, kWorried);
      co_await Seconds(kBetween);
    }
  }
}

}  // namespace quillmoor
