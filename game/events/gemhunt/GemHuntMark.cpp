#include "game/events/gemhunt/GemHuntMark.h"

#include "game/ui/rewards/RewardPreview.h"

namespace quillmoor {

COMPONENT(GemHuntMark, Component, _done, _present, _toCome, _presentPrize, _prize)

void GemHuntMark::Show(State state, const Reward& reward) {
  _done->SetActive(state == State::Done);
  _present->SetActive(state == State::Present);
  _toCome->SetActive(state == State::ToCome);
  if (!reward.type) return;
  _presentPrize->Set(reward);
  _prize->Set(reward);
}

}  // namespace quillmoor
