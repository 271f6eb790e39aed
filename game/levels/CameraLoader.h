#pragma once

#include <vector>

#include "engine/Scene.h"

namespace quillmoor {

/// Makes room for wide boards, and for the road of a bus stage: the camera and the trays below it stand
/// further back. For small boards they come nearer. The strip of advertising has its room, too.
class CameraLoader : public engine::Component {
  WIRED
 public:
  void Setup(bool isBusMode, bool immediate);
  /// Steps back until a board of so many columns fits the screen.
  void FitWidth(int columns);
  /// Small boards would look lost in the meadow. Only they grow: all else keeps its place on the screen.
  void ComeNearer(int columns, int rows);
  /// Nothing may reach under the bar above the board, or under the boosters. The far edge of the largest
  /// board lies here, as seen from this object.
  void KeepInSight(engine::Vector3 farEdge);
  /// Makes up for a camera that stands nearer.
  void KeepOnScreen(engine::SceneObject& object) const;
  /// How far back everything stands then.
  float DepthOf(bool isBusMode) const { return isBusMode ? _busMode : _mainMode; }

 protected:
  void Update() override;

 private:
  float HeightOnScreen(engine::Vector3 place) const;
  void MakeRoom();

  float _mainMode = 0, _busMode = 0;
  engine::Ref<engine::SceneObject> _view;
  std::vector<engine::Ref<engine::SceneObject>> _frame;
  float _distance = 1;  // 1 for boards of the usual size
  engine::Vector3 _middle{0};
  // The board's far edge and the tray's near one, in canvas units from the screen's middle.
  float _highest = 0, _lowest = 0;
  float _room = 0;  // that the strip of advertising has
};

}  // namespace quillmoor
