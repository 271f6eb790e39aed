#include "game/data/config/onboarding/OnboardingRemoteConfigV2.h"

#include <algorithm>
#include <sstream>

#include "engine/Log.h"
#include "engine/content/TextParsing.h"

namespace quillmoor {

namespace {

std::string_view Trimmed(std::string_view text, std::string_view characters) {
  const size_t start = text.find_first_not_of(characters);
  return start == text.npos ? "" : text.substr(start, text.find_last_not_of(characters) + 1 - start);
}

}  // namespace

const OnboardingRemoteConfigV2::Stages& OnboardingRemoteConfigV2::HandTutorials() const {
  if (_handTutorials) return *_handTutorials;
  _handTutorials.emplace();
  std::istringstream parts{std::string(Trimmed(inGameHandTutorialJson, "[]"))};
  for (std::string part; std::getline(parts, part, ',');) {
    const std::string_view pair = Trimmed(part, "{} ");
    const size_t middle = std::min(pair.find('_'), pair.size());
    const auto level = engine::ReadInt<int>(pair.substr(0, middle));
    const auto stage = engine::ReadInt<int>(pair.substr(std::min(middle + 1, pair.size())));
    if (level && stage) {
      _handTutorials->insert({*level, *stage});
    } else {
      engine::Log::Error("Error parsing inGameHandTutorialJson: " + part);
    }
  }
  return *_handTutorials;
}

bool OnboardingRemoteConfigV2::IsInGameHandTutorialLevelEnabled(int level) const {
  return std::ranges::any_of(HandTutorials(), [level](const auto& place) { return place.first == level; });
}

bool OnboardingRemoteConfigV2::IsBoosterTutorialVideoActive(BoosterType boosterType) const {
  switch (boosterType) {
    case BoosterType::Undo:
      return isUndoTutorialVideoActive;
    case BoosterType::Shuffle:
      return isShuffleTutorialVideoActive;
    case BoosterType::ExtraSpace:
      return isExtraSpaceTutorialVideoActive;
    case BoosterType::Magnet:
      return isMagnetTutorialVideoActive;
  }
  return false;
}

bool OnboardingRemoteConfigV2::IsFTUEUnlimitedBooster(int playerLevel, BoosterType boosterType) const {
  const auto isFree = [playerLevel](bool isEnabled, int first, int last) {
    return isEnabled && first <= playerLevel && playerLevel <= last;
  };
  switch (boosterType) {
    case BoosterType::Undo:
      return isFree(isUndoFreeFtueEnabled, undoBoosterUnlockLevel, undoBoosterFreeMaxLevel);
    case BoosterType::Shuffle:
      return isFree(isShuffleFreeFtueEnabled, shuffleBoosterUnlockLevel, shuffleBoosterFreeMaxLevel);
    case BoosterType::ExtraSpace:
      return isFree(isExtraSpaceFreeFtueEnabled, extraSpaceBoosterUnlockLevel, extraSpaceBoosterFreeMaxLevel);
    case BoosterType::Magnet:
      return isFree(isMagnetFreeFtueEnabled, magnetBoosterUnlockLevel, magnetBoosterFreeMaxLevel);
  }
  return false;
}

}  // namespace quillmoor
