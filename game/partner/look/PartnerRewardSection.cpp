#include "game/partner/look/PartnerRewardSection.h"

#include <sstream>

#include "engine/EnumNames.h"
#include "engine/content/TextParsing.h"

namespace quillmoor {

using namespace engine;
using services::DebugScreen;

namespace {

int ToNumber(const std::string& text) {
  return static_cast<int>(ReadNumber(text).value_or(0));
}

/// Reads a list such as "Coin 50, Magnet 2". Skips unknown rewards.
std::vector<PRReward> ReadRewards(const std::string& text) {
  std::vector<PRReward> rewards;
  std::istringstream items(text);
  for (std::string item; std::getline(items, item, ',');) {
    std::istringstream words(item);
    std::string name;
    int amount = 1;
    words >> name >> amount;
    if (const auto type = FromName<RewardType::Resource>(name)) rewards.push_back({*type, amount});
  }
  return rewards;
}

std::string WriteRewards(const std::vector<PRReward>& rewards) {
  std::string text;
  for (const PRReward& reward : rewards)
    text += Format("{}{} {}", text.empty() ? "" : ", ", NameOf(reward.type), reward.amount);
  return text;
}

}  // namespace

void PartnerRewardSection::Build(DebugScreen& screen) {
  PPRewardConfig& config = _generator.config;
  const auto addNumber = [&screen](const char* label, int& number) {
    screen.AddInput(label, "", [&number](const std::string& text) { number = ToNumber(text); }).text =
        ToText(number);
  };
  screen.AddInput("Preset", "Level 1 to 50", [&config](const std::string& text) { config.preset = text; })
      .text = config.preset;
  addNumber("First level", config.minLevel);
  addNumber("Last level", config.maxLevel);
  for (size_t i = 0; i < config.targets.size(); ++i) AddTarget(screen, i);
  screen.AddButton("ToJSON", [this] { _generator.ToJson(); });
  screen
      .AddInput("Text", "{\"Level1to50\": ...}",
                [this](const std::string& text) { _generator.fromJson = text; })
      .text = _generator.fromJson;
  screen.AddButton("FromJSON", [this] { _generator.FromJson(); });
}

void PartnerRewardSection::AddTarget(DebugScreen& screen, size_t index) {
  const auto target = [this, index]() -> PPRTarget& {
    auto& place = _generator.config.targets.at(index);
    return place ? *place : place.emplace();
  };
  const auto& known = _generator.config.targets[index];
  screen
      .AddInput(Format("Target {}", index + 1), "100",
                [target](const std::string& text) { target().value = ToNumber(text); })
      .text = known ? ToText(known->value) : "";
  screen
      .AddInput(Format("Rewards {}", index + 1), "Coin 50, Magnet 2",
                [target](const std::string& text) { target().rewards = ReadRewards(text); })
      .text = known ? WriteRewards(known->rewards) : "";
}

}  // namespace quillmoor
