#include "game/board/level/ObjectiveCounterUI.h"

#include "engine/ui/Label.h"
#include "game/board/Grid.h"
#include "game/board/level/BusManager.h"
#include "game/board/level/GameManager.h"
#include "game/board/level/LevelLoader.h"

namespace quillmoor {

using namespace engine;

COMPONENT(ObjectiveCounterUI, Component, _objectiveText, _blockIcon, _busIcon)

void ObjectiveCounterUI::RefreshUI(bool instant) {
  if (const Ref<ObjectiveCounterUI> counter = Instance()) counter->DoRefreshUI(instant);
}

void ObjectiveCounterUI::Awake() {
  NullableSingletonBehaviour::Awake();
  GameManager::onStageStarted.Add({*this, [this](int) { DoRefreshUI(true); }});
  if (const Ref<BusManager> buses = BusManager::Instance()) {
    buses->onBusesChanged.Add({*this, [this] { DoRefreshUI(false); }});
  }
}

void ObjectiveCounterUI::DoRefreshUI(bool instant) {
  const Ref<Grid> grid = GameManager::Instance()->grid;
  if (!grid) return;
  const bool hasBuses = LevelLoader::Instance()->HasBus();
  _blockIcon->SetActive(!hasBuses);
  _busIcon->SetActive(hasBuses);
  const Ref<BusManager> buses = BusManager::Instance();
  const std::string text = hasBuses ? Format("{}/{}", buses->CurrentBusIndex(), buses->TotalBuses())
                                    : Format("{}/{}", grid->GetRemovedBlocksCount(), grid->AllBlocksCount);
  if (text == _objectiveText->Text()) return;
  _objectiveText->SetText(text);
  if (instant || _shakeMotion.IsActive()) return;
  _shakeMotion = Transform().ScaleTo(1.2f, 0.1f).From(Vector3(1)).Loops(2, LoopKind::BackAndForth).Play();
}

}  // namespace quillmoor
