#include "game/modes/arena/ArenaTickets.h"

#include "engine/ui/Label.h"
#include "game/modes/arena/AllStarArenaManager.h"

namespace quillmoor {

using namespace engine;
using Arena = AllStarArenaManager;

COMPONENT(ArenaTickets, Component, _count)

void ArenaTickets::OnEnable() {
  const Action<> refresh{*this, &ArenaTickets::Refresh};
  Arena::onCurrencyTicketChange.Remove(refresh);
  Arena::onCurrencyTicketChange.Add(refresh);
  Refresh();
}

void ArenaTickets::Refresh() {
  Show(Arena::currencyTickets());
}

void ArenaTickets::Show(int tickets) {
  _shown = tickets;
  _count->SetNumber(tickets);
}

Task<> ArenaTickets::CountTo(int tickets) {
  constexpr float kSeconds = 0.3f;
  const Property count{*this, [this] { return static_cast<float>(_shown); },
                       [this](float value) { Show(static_cast<int>(value)); }};
  co_await Motion(count, static_cast<float>(tickets), kSeconds);
}

}  // namespace quillmoor
