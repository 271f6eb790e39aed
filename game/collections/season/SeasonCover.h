#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
class PictureView;
}  // namespace engine

namespace quillmoor {

struct SeasonContent;

/// The land, the friend and the name of a season. The screen around it takes on the season's colours.
class SeasonCover : public engine::Component {
  WIRED
 public:
  void Show(const SeasonContent& season);
  /// The running one.
  void ShowCurrent();

 protected:
  void Awake() override { ShowCurrent(); }

 private:
  engine::Ref<engine::PictureView> _cover, _figure;
  engine::Ref<engine::Label> _title{engine::Optional};
};

}  // namespace quillmoor
