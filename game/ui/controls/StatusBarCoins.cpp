#include "game/ui/controls/StatusBarCoins.h"

#include "engine/ui/Label.h"

namespace quillmoor {

using namespace engine;

COMPONENT(StatusBarCoins, Component, coinsContainer, coinsText)

Ref<StatusBarCoins> StatusBarCoins::Instance() {
  if (!_instance || !_instance->IsActiveAndEnabled()) _instance = FindFirst<StatusBarCoins>();
  return _instance;
}

void StatusBarCoins::AnimateCoins(int from, int to, float duration) {
  if (!coinsText) return;
  const Ref<Label> text = coinsText;
  _counting.Cancel();
  _counting = Motion(Property{*text, [from] { return from; }, [text](int coins) { text->SetNumber(coins); }},
                     to, duration)
                  .Play();
}

}  // namespace quillmoor
