#include "game/shop/ads/ValueOptimizationCampaignDebuggerSection.h"

#include "game/shop/ads/ValueOptimizationCampaignManager.h"

namespace quillmoor {

using Campaign = ValueOptimizationCampaignManager;

void ValueOptimizationCampaignDebuggerSection::Build(services::DebugScreen& screen) {
  screen.AddLabel(engine::Format("Version: {}", Campaign::VERSION));
  screen.AddButton("Refresh", [&screen] {
    for (services::DebugControl& control : screen.Controls()) control.Refresh();
  });
  screen.AddLabel([] { return engine::Format("# LR events: {}", Campaign::NumberOfLowRevenueEvents); });
  screen.AddLabel([] { return engine::Format("# HR events: {}", Campaign::NumberOfHighRevenueEvents); });
  screen.AddLabel([] { return "Aggregated revenue: " + Campaign::Write(Campaign::AggregatedRevenue()); });
}

}  // namespace quillmoor
