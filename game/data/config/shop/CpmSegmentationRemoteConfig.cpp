#include "game/data/config/shop/CpmSegmentationRemoteConfig.h"

#include "engine/Log.h"
#include "game/core/ArrayWrapper.h"

namespace quillmoor {

using Groups = std::vector<CountryGroup>;

std::string CpmSegmentationRemoteConfig::DefaultGroups() {
  return engine::ToJson(ListWrapper<CountryGroup>{{
      {true, "Brazil", 125, 125},    {true, "Canada", 15, 155},
      {true, "China", 125, 125},     {true, "France", 5000, 0},
      {true, "Germany", 75, 35},     {true, "India", 125, 125},
      {true, "Indonesia", 125, 125}, {true, "Iran", 125, 125},
      {true, "Japan", 15, 0},        {true, "Korea", 125, 125},
      {true, "Mexico", 125, 5000},   {true, "Rest of the World", 125, 125},
      {true, "Russia", 0, 95},       {true, "Saudi Arabia", 125, 125},
      {true, "Thailand", 125, 125},  {true, "Turkey", 125, 125},
      {true, "US", 125, 275},        {true, "United Kingdom", 15, 45},
      {true, "Vietnam", 125, 125},   {true, "Western Europe", 15, 145},
  }});
}

Groups CpmSegmentationRemoteConfig::GetCountryGroups(const Groups& groups, const std::string& json) {
  if (!groups.empty()) return groups;
  const auto read = ListWrapper<CountryGroup>::DeserializeList(json);
  if (!read) engine::Log::Error("[CpmSegmentationRemoteConfig] The country groups are invalid.");
  return read.value_or(Groups());
}

Groups CpmSegmentationRemoteConfig::GetCountryGroups(Feature feature) const {
  switch (feature) {
    case Feature::FSGracePeriod:
      return GetCountryGroups(_countryGroupsFSGracePeriod, countryGroupsJson);
    case Feature::NoRVs:
      return GetCountryGroups(_countryGroupsNoAds, countryGroupsNoRVsJson);
  }
  return {};
}

std::map<std::string, CountryGroup> CpmSegmentationRemoteConfig::GetCountryGroupsAsDict(
    Feature feature) const {
  std::map<std::string, CountryGroup> groups;
  for (const CountryGroup& group : GetCountryGroups(feature)) groups.emplace(group.group, group);
  return groups;
}

}  // namespace quillmoor
