#pragma once

#include "services/publisher/DebugPanel.h"

namespace quillmoor {

/// Shows developers what the campaign has been told of the player's ads.
class ValueOptimizationCampaignDebuggerSection : public services::DebugSection {
 public:
  std::string Title() const override { return "VOC"; }
  void Build(services::DebugScreen& screen) override;
};

}  // namespace quillmoor
