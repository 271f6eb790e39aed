#pragma once

#include <vector>

#include "engine/Scene.h"

namespace quillmoor {

class GenericButton;

/// A bar of buttons of which one is chosen. What a tab opens listens to it.
class GenericTabView : public engine::Component {
  WIRED
 public:
  // Indices outside the bar are ignored.
  void Subscribe(int btnIndex, engine::Action<> onClick);
  void Unsubscribe(int btnIndex, const engine::Action<>& onClick);
  /// Runs what listens to the tab, also when it is open already.
  void SetActiveTab(int index);

 protected:
  void Awake() override;

 private:
  engine::Ref<GenericButton> TabAt(int index) const;
  void Select(engine::Ref<GenericButton> tab);
  std::vector<engine::Ref<GenericButton>> _tabButtons;
  engine::Ref<GenericButton> _activeTab{engine::Optional};
};

}  // namespace quillmoor
