#include "game/play/boosters/UnlimitedBoosterWidget.h"

#include <limits>

#include "engine/ui/Label.h"
#include "engine/ui/PictureView.h"
#include "game/core/TrustedTime.h"
#include "game/core/text/StringUtils.h"
#include "game/data/PlayerProfile.h"
#include "game/data/rewards/RewardType.h"

namespace quillmoor {

using namespace engine;

COMPONENT(UnlimitedBoosterWidget, Component, type, icon, timeText)

namespace {

/// What is left now; none when it is not unlimited.
std::optional<TimeSpan> TimeLeft(BoosterType type) {
  const PlayerProfile& profile = PlayerProfile::Instance();
  DateTime end;
  if (!profile.HasControllers() || !profile.boostersController().IsUnlimitedBoosterActive(type, end)) {
    return std::nullopt;
  }
  return end - TrustedTime::datetimeUTC();
}

}  // namespace

void UnlimitedBoosterWidget::Awake() {
  const PlayerProfile& profile = PlayerProfile::Instance();
  if (profile.HasControllers()) {
    profile.boostersController().onUnlimitedBoosterChanged.Add({*this, &UnlimitedBoosterWidget::OnChange});
  }
  Refresh();
}

void UnlimitedBoosterWidget::OnEnable() {
  StartRoutine(KeepTime(), "time");
}

Routine UnlimitedBoosterWidget::KeepTime() {
  while (true) {
    co_await Seconds(1);
    Refresh();
  }
}

void UnlimitedBoosterWidget::OnChange(BoosterType changed, int) {
  if (changed == type) Refresh();
}

void UnlimitedBoosterWidget::Refresh() {
  const std::optional<TimeSpan> left = TimeLeft(type);
  _isActive = left.has_value();
  if (_isActive) {
    icon->SetPicture(GetBoosterSprite(type));
    timeText->SetText(StringUtils::FormatTimeSpan(*left, StringUtils::TimeFormat::TwoLargestDenominations));
  }
  Owner().SetActive(_isActive);
}

int UnlimitedBoosterWidget::GetTime() const {
  const std::optional<TimeSpan> left = TimeLeft(type);
  return left ? static_cast<int>(left->TotalSeconds()) : std::numeric_limits<int>::max();
}

std::string UnlimitedBoosterWidget::GetBoosterSprite(BoosterType boosterType) {
  const auto reward =
      RewardType::Load(std::string("unlimited") + BoostersController::GetBoosterName(boosterType));
  const std::string address = reward ? reward->iconCollect() : std::string();
  return address.substr(address.find('/') + 1);
}

}  // namespace quillmoor
