#pragma once

#include <vector>

#include "engine/Scene.h"

namespace quillmoor {

/// The mark of one stage in the bar over a level.
class SectionUI : public engine::Component {
  WIRED
 public:
  /// Its stage begins.
  void SetSelected();

 private:
  engine::Ref<engine::SceneObject> _highlight;
};

/// The row of marks that tells how many stages a level has and which one runs.
class GroupSectionUI : public engine::Component {
  WIRED
 public:
  /// Once, when the level is set up.
  void SetSectionCount(int count);
  /// Counted from 0. Stages without a mark are passed over.
  void SetGroupSection(int groupSection);

 protected:
  void Awake() override;

 private:
  void ShowStars();

  std::string _section;  // the template of further marks
  std::string _stars = "arena/stage-stars";
  std::vector<engine::Ref<SectionUI>> sections;
};

}  // namespace quillmoor
