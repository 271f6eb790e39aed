#include "services/publisher/Analytics.h"

namespace services {

void Analytics::TrackFunnel(const std::string& funnel, const std::string& step, int position, EventProperties context) {
  TrackEvent("funnel", {{"funnel_name", funnel}, {"step_name", step}, {"step_position", position}}, std::move(context));
}

void Analytics::TrackItem(const ItemTransactionParameters& item) {
  TrackEvent("item_transaction", {{"item_name", item.itemName},
                                  {"item_type", item.itemType},
                                  {"units", item.units},
                                  {"direction", item.isSpent ? "out" : "in"},
                                  {"level", item.level},
                                  {"unit_cost", item.unitCost},
                                  {"currency_used", item.currencyUsed},
                                  {"balance", item.balance},
                                  {"iap_local_currency", item.iapLocalCurrency},
                                  {"placement", item.placement},
                                  {"placement_id", item.placementId},
                                  {"sub_placement", item.subPlacement}});
}

void Analytics::GameStarted(const std::string& level, EventProperties context) {
  TrackEvent("game_started", {{"level", level}}, std::move(context));
}

void Analytics::GameFinished(const std::string& level, bool isWon, float score, EventProperties context) {
  TrackEvent("game_finished", {{"level", level}, {"won", isWon}, {"score", score}}, std::move(context));
}

}  // namespace services
