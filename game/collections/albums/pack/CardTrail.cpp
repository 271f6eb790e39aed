#include "game/collections/albums/pack/CardTrail.h"

#include <cmath>

#include "engine/ui/PictureView.h"

namespace quillmoor {

using namespace engine;

COMPONENT(CardTrail, Component, _length, _pace)

void CardTrail::SetColour(Colour colour) {
  Owner().Find<PictureView>()->colour = colour;
}

void CardTrail::OnEnable() {
  _end = Owner().Parent()->Transform().Position();
}

void CardTrail::LateUpdate() {
  const SceneTransform& card = Owner().Parent()->Transform();
  _end = Blend(_end, card.Position(), 1 - std::exp(-_pace * Clock::DeltaTime()));
  const Vector3 way = card.ToLocal(_end);
  Transform().SetLocalPosition(way * 0.5f);
  Transform().SetLocalAngles({0, 0, glm::degrees(std::atan2(way.x, -way.y))});
  Transform().SetLocalScale({1, glm::length(way) / _length, 1});
}

}  // namespace quillmoor
