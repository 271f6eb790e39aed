#include "server/collab/CollabPresets.h"

#include "engine/Record.h"
#include "server/collab/ContentJson.h"

namespace server {

using namespace oakmere::api;

CollabPresets::CollabPresets() {
  const engine::JsonValue file = ReadContent("partner/reward-presets");
  for (const engine::JsonMember& preset : file.Members())
    engine::FromJsonValue(preset.value, _presets.emplace_back());
  if (_presets.empty()) _presets.push_back({.targets = {{80, {}}, {600, {}}, {1600, {}}}});
}

CollabEventPartnership CollabPresets::For(int level, int place) const {
  std::vector<const Preset*> fitting;
  for (const Preset& preset : _presets) {
    if (preset.minLevel <= level && (preset.maxLevel == 0 || level <= preset.maxLevel))
      fitting.push_back(&preset);
  }
  if (fitting.empty()) fitting.push_back(&_presets.front());
  CollabEventPartnership partnership;
  for (const Target& target : fitting[static_cast<size_t>(place) % fitting.size()]->targets) {
    CollabEventPartnershipTarget& added = *partnership.add_targets();
    added.set_value(target.value);
    for (const Reward& reward : target.rewards) {
      added.add_rewards()->set_type(reward.type);
      added.mutable_rewards()->rbegin()->set_amount(reward.amount);
    }
  }
  return partnership;
}

}  // namespace server
