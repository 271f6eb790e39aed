#include "game/collections/balloons/BalloonCard.h"

#include "engine/ui/Label.h"
#include "engine/ui/PictureView.h"

namespace quillmoor {

using namespace engine;

COMPONENT(BalloonCard, Component, _icon, _amount, _gold, _dots)

void BalloonCard::Prepare(const std::string& picture, const std::string& amount) {
  _icon->SetPicture(picture);
  _amount->SetText(amount);
}

void BalloonCard::SetFound(int count) {
  _gold->SetActive(count > 0);
  for (size_t i = 0; i < _dots.size(); ++i) _dots[i]->SetActive(std::cmp_less(i, count));
  if (count > std::exchange(_found, count)) {
    const bool isWhole = std::cmp_equal(count, _dots.size());
    Transform().PunchScale(Vector3(isWhole ? 0.25f : 0.12f), 0.5f, {.count = 3}).Play();
  }
}

}  // namespace quillmoor
