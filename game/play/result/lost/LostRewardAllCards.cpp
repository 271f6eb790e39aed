#include "game/play/result/lost/LostRewardAllCards.h"

#include "engine/content/Template.h"
#include "game/flow/GameFlowManager.h"

namespace quillmoor {

using namespace engine;

COMPONENT(LostRewardAllCards, LostReward, _cards, _cardPositions)

void LostRewardAllCards::Init() {
  // A loss in the calendar costs nothing.
  if (GameFlowManager::Instance()->IsInBusCalendar()) return;
  const Objects cards = ChooseCards();
  count = cards.size();
  if (cards.empty()) return;
  const Ref<SceneObject>& row = _cardPositions[count - 1];
  const Objects places = row->Children();
  for (size_t i = 0; i < count; ++i) {
    cards[i]->SetParent(places.at(i));
    cards[i]->Find<LostReward>()->Init();
    cards[i]->SetActive(true);
  }
  row->SetActive(true);
}

LostRewardAllCards::Objects LostRewardAllCards::ChooseCards() const {
  Objects chosen;
  for (const std::string& address : _cards) {
    if (chosen.size() == _cardPositions.size()) break;
    const Ref<SceneObject> card = Template::Load(address)->MakeCopy(Owner());
    if (card->Find<LostReward>()->AbleToDisplay()) {
      chosen.push_back(card);
    } else {
      Destroy(card);
    }
  }
  return chosen;
}

}  // namespace quillmoor
