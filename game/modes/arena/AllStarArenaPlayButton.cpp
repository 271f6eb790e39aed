#include "game/modes/arena/AllStarArenaPlayButton.h"

#include "engine/ui/Label.h"
#include "engine/ui/LookPainter.h"
#include "game/core/localization/Localization.h"
#include "game/modes/arena/AllStarArenaCanvas.h"
#include "game/modes/arena/AllStarArenaManager.h"

namespace quillmoor {

using namespace engine;
using Arena = AllStarArenaManager;

COMPONENT(AllStarArenaPlayButton, Component, _face, _look, _lookWithoutTickets, _glare, _challengeText,
          _ticketsText)
OPERATIONS(AllStarArenaPlayButton, OnClick)

void AllStarArenaPlayButton::OnEnable() {
  const Action<> refresh{*this, &AllStarArenaPlayButton::Refresh};
  Arena::onCurrencyTicketChange.Remove(refresh);
  Arena::onCurrencyTicketChange.Add(refresh);
  Refresh();
}

void AllStarArenaPlayButton::Refresh() {
  const bool isAffordable = Arena::currencyTickets() >= Arena::arenaTicketCost();
  _face->SetLook(isAffordable ? _look : _lookWithoutTickets);
  _glare->SetActive(isAffordable);
  _challengeText->SetText(
      Format("{} {}", Localization::GetTranslation("AllstarArena.Challenge"), Arena::levelIndex() + 1));
  _ticketsText->SetNumber(Arena::arenaTicketCost());
}

void AllStarArenaPlayButton::OnClick() {
  if (const Ref<AllStarArenaCanvas> canvas = AllStarArenaCanvas::Instance())
    canvas->PlayAllStarMatch(Owner()).Forget();
}

}  // namespace quillmoor
