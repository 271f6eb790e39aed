#pragma once

#include "game/ui/View.h"

namespace engine {
class Label;
}

namespace quillmoor {

class CollectionData;

/// The whole album is full. A tap takes its grand prize, and then shows its hat.
class CollectionsCompletionScreen : public View {
  WIRED
 public:
  void Initialize(const CollectionData& collectionData, engine::Action<> onCloseCallback);
  void OnClick();

 private:
  engine::Ref<engine::Label> _collectionNameText;
  engine::Ref<engine::SceneObject> _themeContainer, _giftBoxContainer;
  engine::Action<> _onCloseCallback;
  bool _isTaken = false;
};

}  // namespace quillmoor
