#include "game/board/boosters/UnlimitedBoosterWidget.h"

#include <limits>

#include "engine/ui/PictureView.h"
#include "game/data/PlayerProfile.h"
#include "game/data/UnlimitedTime.h"
#include "game/data/rewards/RewardType.h"
#include "game/ui/text/CountdownLabel.h"

namespace quillmoor {

using namespace engine;

COMPONENT(UnlimitedBoosterWidget, Component, type, icon)

namespace {

TimeSpan TimeLeft(BoosterType type) {
  const PlayerProfile& profile = PlayerProfile::Instance();
  DateTime end;
  const bool isActive =
      profile.HasControllers() && profile.boostersController().IsUnlimitedBoosterActive(type, end);
  return isActive ? end - UnlimitedTime::Now() : TimeSpan();
}

}  // namespace

void UnlimitedBoosterWidget::Awake() {
  icon->SetPicture(GetBoosterSprite(type));
  CountdownLabel& clock = *Owner().Find<CountdownLabel>();
  clock.Count([kind = type] { return TimeLeft(kind); });
  const PlayerProfile& profile = PlayerProfile::Instance();
  if (!profile.HasControllers()) return;
  profile.boostersController().onUnlimitedBoosterChanged.Add(
      {clock, [&clock](BoosterType, int) { clock.Refresh(); }});
}

int UnlimitedBoosterWidget::GetTime() const {
  const TimeSpan left = TimeLeft(type);
  return left > TimeSpan() ? static_cast<int>(left.TotalSeconds()) : std::numeric_limits<int>::max();
}

std::string UnlimitedBoosterWidget::GetBoosterSprite(BoosterType boosterType) {
  const auto reward =
      RewardType::Load(std::string("unlimited") + BoostersController::GetBoosterName(boosterType));
  const std::string address = reward ? reward->iconCollect() : std::string();
  return address.substr(address.find('/') + 1);
}

}  // namespace quillmoor
