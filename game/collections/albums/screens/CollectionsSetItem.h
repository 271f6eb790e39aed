#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
class LookPainter;
class PictureView;
}  // namespace engine

namespace quillmoor {

class SliderProgressBar;
struct CollectionSetData;

/// A set on the album's page: how full it is, and how many of its cards the player has not seen yet.
class CollectionsSetItem : public engine::Component {
  WIRED
 public:
  /// The album keeps its sets for as long as it shows.
  void InitWithSet(const CollectionSetData& setData);
  const CollectionSetData& SetData() const { return *_setData; }
  void RefreshNotification();
  /// Opens the set.
  void ShowSet();

 private:
  engine::Ref<engine::LookPainter> _themeBg;
  engine::Ref<engine::PictureView> _icon;
  engine::Ref<engine::Label> _setNameText, _notificationText;
  engine::Ref<SliderProgressBar> _progressBar;
  engine::Ref<engine::SceneObject> _rewardContainer, _completed, _notificationContainer;
  const CollectionSetData* _setData = nullptr;
};

}  // namespace quillmoor
