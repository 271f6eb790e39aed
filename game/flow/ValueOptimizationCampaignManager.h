#pragma once

namespace quillmoor {

/// Tells the campaign that brought the player here what it has earned. Switched off until it is built.
class ValueOptimizationCampaignManager {
 public:
  static void Init() {}
};

}  // namespace quillmoor
