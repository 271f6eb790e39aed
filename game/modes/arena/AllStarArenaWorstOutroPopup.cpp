#include "game/modes/arena/AllStarArenaWorstOutroPopup.h"

#include "engine/ui/Label.h"

namespace quillmoor {

using namespace engine;

COMPONENT(AllStarArenaWorstOutroPopup, Popup, _description)

void AllStarArenaWorstOutroPopup::Setup(int playerRank, Action<> onCloseClick) {
  View::Setup(std::move(onCloseClick));
  _description->SetKey("AllStarArena.Finish", playerRank);
}

}  // namespace quillmoor
