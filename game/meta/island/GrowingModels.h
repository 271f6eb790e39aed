#pragma once

#include <vector>

#include "engine/Scene.h"

namespace engine {
class ModelView;
}

namespace quillmoor {

/// The models of a building while it grows: solid up to the fill height, glass of the same shape above it.
class GrowingModels {
 public:
  GrowingModels() = default;
  /// All models below the building but its people.
  explicit GrowingModels(engine::SceneObject& building);
  bool AreTaken() const { return static_cast<bool>(_building); }

  /// So much of the building stands, from 0 to 1. Answers how many of its models are whole.
  int Show(float share);
  /// What nobody builds yet is fainter glass.
  void SetInWork(bool isInWork);
  void SetWiggle(float wiggle);
  /// The middle of the building at this height, and how far its side is from there.
  engine::Vector3 PlaceAt(float share) const;
  float HalfWidth() const { return _halfWidth; }

 private:
  struct Part {
    engine::Ref<engine::ModelView> solid, glass;
    float from = 0, to = 1;  // shares of the building's height
  };
  static engine::ModelView& MakeGlass(const engine::ModelView& solid);
  void ShowPart(Part& part, float share) const;

  engine::Ref<engine::SceneObject> _building;
  engine::Vector3 _bottom{0}, _top{0};  // seen from the building
  float _halfWidth = 0;
  std::vector<Part> _parts;
  bool _isInWork = false;
};

}  // namespace quillmoor
