#pragma once

#include <vector>

#include "engine/Scene.h"
#include "game/meta/missions/MissionRewards.h"

namespace quillmoor {

class Diorama;
class MoveInOutUI;
class UnlockableProp;

/// A building is finished: the menu makes room, the camera comes close, and a gift opens. After the last
/// building all of them hop, and the whole island has a gift. All of it is saved already.
class BuildingFinale : public engine::Component {
  WIRED
 public:
  // Both end when the missions may come back.
  engine::Task<> ShowBuilding(engine::Ref<UnlockableProp> building, std::vector<Reward> gift);
  engine::Task<> ShowIsland(engine::Ref<Diorama> island, std::vector<Reward> gift);
  /// Shows what is paid already.
  engine::Task<> OpenGift(std::vector<Reward> rewards);

 private:
  void ShowMenu(bool isShown);
  static engine::Task<> MoveCameraTo(engine::Vector3 place, float seconds, engine::Ease ease);

  std::vector<engine::Ref<MoveInOutUI>> _mainMenuUIElements;
  engine::Ref<engine::SceneObject> _buildingView, _islandView;  // what lies over each
  float _distance = 24;                                         // of the camera
};

}  // namespace quillmoor
