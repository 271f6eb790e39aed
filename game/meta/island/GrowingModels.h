#pragma once

#include <vector>

#include "engine/Scene.h"

namespace engine {
class ModelView;
}

namespace quillmoor {

/// The models of a building while it grows, upwards or to a side: solid as far as it is filled, glass of the
/// same shape beyond.
class GrowingModels {
 public:
  GrowingModels() = default;
  /// All models below the building but its people. They grow along this direction in the world, of length 1.
  explicit GrowingModels(engine::SceneObject& building, engine::Vector3 along = {0, 1, 0});
  bool AreTaken() const { return static_cast<bool>(_building); }

  /// So much of the building stands, from 0 to 1. Answers how many of its models are whole.
  int Show(float share);
  /// What nobody builds yet is fainter glass.
  void SetInWork(bool isInWork);
  void SetWiggle(float wiggle);
  /// The middle of the cut, or what is above it when it stands upright, and how far the building's side is
  /// from its middle.
  engine::Vector3 PlaceAt(float share) const;
  float HalfWidth() const { return _halfWidth; }

 private:
  struct Part {
    engine::Ref<engine::ModelView> solid, glass;
    float from = 0, to = 1;  // shares of the building
  };
  static engine::ModelView& MakeGlass(const engine::ModelView& solid);
  void ShowPart(Part& part, float share) const;

  engine::Ref<engine::SceneObject> _building;
  engine::Vector3 _first{0}, _last{0};  // where the cut begins and ends, seen from the building
  float _halfWidth = 0;
  std::vector<Part> _parts;
  bool _isInWork = false;
};

}  // namespace quillmoor
