#pragma once

#include <array>
#include <vector>

#include "engine/Scene.h"
#include "game/partner/look/PartnerEvent.h"

namespace engine {
class Camera;
}

namespace quillmoor {

class PartnerEvent3DMainPopup;
class PartnerEvent3DSlotPopup;

/// The worlds behind the partner event's screens: all four houses behind the main one, and the one that is
/// being built behind the slot machine. Both come from the event's look. While one shows, the menu's own
/// world is dark.
class PartnerEvent3dUI : public engine::Component {
  WIRED
 public:
  /// By the partnerships' places.
  void ShowMainView(const std::vector<ProgressElementData>& elementData, const std::array<int, 4>& stages);
  void ShowSlotView(const ProgressElementData& elementData, int stage);
  /// One sees the house grow.
  void UpdateProgress(int stage);
  void Hide();

 protected:
  void Awake() override;
  void OnDisable() override;

 private:
  void MakeViews();
  engine::Task<> Show(bool show);
  void ShowMenu(bool show);

  // The worlds need a moment to appear.
  float _showDelay = 0.1f, _hideDelay = 0;
  engine::Ref<PartnerEvent3DMainPopup> _mainView{engine::Optional};
  engine::Ref<PartnerEvent3DSlotPopup> _slotView{engine::Optional};
  engine::Ref<engine::Camera> _defaultCamera{engine::Optional};
  engine::CancelSource _switching{*this};
};

}  // namespace quillmoor
