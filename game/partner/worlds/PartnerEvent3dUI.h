#pragma once

#include <array>
#include <vector>

#include "engine/Scene.h"
#include "game/partner/look/PartnerEvent.h"

namespace quillmoor {

/// The worlds behind the partner event's screens: all four houses behind the main one, and the one that is
/// being built behind the slot machine. Switched off until it is built.
class PartnerEvent3dUI : public engine::Component {
  WIRED
 public:
  /// By the partnerships' places.
  void ShowMainView(const std::vector<ProgressElementData>& /*elementData*/,
                    const std::array<int, 4>& /*stages*/) {}
  void ShowSlotView(const ProgressElementData& /*elementData*/, int /*stage*/) {}
  /// One sees the house grow.
  void UpdateProgress(int /*stage*/) {}
  void Hide() {}
};

}  // namespace quillmoor
