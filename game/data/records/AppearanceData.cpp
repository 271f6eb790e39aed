#include "game/data/records/AppearanceData.h"

#include <algorithm>

#include "engine/Log.h"
#include "game/data/PlayerProfile.h"

namespace quillmoor {

void AppearanceData::OnLoaded(const std::string& json) {
  if (!json.empty()) Fill(json);
  PlayerProfile& profile = PlayerProfile::Instance();
  if (unlockedItems.empty()) {
    for (const std::string& name : profile.DefaultItems()) unlockedItems.push_back(name);
  }
  if (selectedSkin.empty() && !profile.allSkins().empty()) selectedSkin = profile.allSkins().front();
  isLoaded = true;
}

void AppearanceData::MergeWithOther(const BaseData& other) {
  const auto* copy = dynamic_cast<const AppearanceData*>(&other);
  if (!copy) return engine::Log::Error("Failed to cast other");
  for (const std::string& name : copy->unlockedItems) {
    if (std::ranges::find(unlockedItems, name) == unlockedItems.end()) unlockedItems.push_back(name);
  }
  selectedSkin = copy->selectedSkin;
  selectedAccessory = copy->selectedAccessory;
}

}  // namespace quillmoor
