#pragma once

#include <string>

#include "services/publisher/Ads.h"

namespace quillmoor {

/// The publisher's setting for the campaign.
struct ValueOptimizationCampaignConfig {
  /// In US dollars; 0 switches the event off.
  double highRevenueThreshold = 0;
  FIELDS(highRevenueThreshold)
};

/// Tells the campaign that brought the player here what the player's ads earn: each one that earns next to
/// nothing, and each time their sum has reached a threshold.
class ValueOptimizationCampaignManager {
 public:
  static constexpr const char* VERSION = "v0.3";
  /// Once the publisher's services are ready.
  static void Init();

  // Of this run.
  static inline int NumberOfLowRevenueEvents = 0, NumberOfHighRevenueEvents = 0;
  /// Since the threshold was last reached, in all runs.
  static double AggregatedRevenue() { return _aggregatedRevenue; }
  /// As developers read it: "0.02000000".
  static std::string Write(double revenue);

 private:
  static void OnImpressionTrackedEvent(const services::AdImpression& impression);
  static void SetAggregatedRevenue(double revenue);
  static inline ValueOptimizationCampaignConfig Config;
  static inline double _aggregatedRevenue = 0;
};

}  // namespace quillmoor
