#include "game/play/tutorials/BoardText.h"

#include <algorithm>

#include "game/board/level/GameManager.h"
#include "game/board/level/LevelLoader.h"
#include "game/board/powerups/PowerUp.h"
#include "game/data/OnboardingManager.h"

namespace quillmoor {

using namespace engine;

COMPONENT(BoardText, Component, tutorialContainer, _data, onboardingVersions, _isAboutPowerUp)

void BoardText::Awake() {
  LevelLoader::onLevelStarted.Add({*this, &BoardText::Show});
  if (_isAboutPowerUp) PowerUp::onUsed.Add({*this, &BoardText::End});
}

void BoardText::Show() {
  const int version = OnboardingManager::inLevelTextOnboardingVersion();
  if (!onboardingVersions.empty() && !std::ranges::count(onboardingVersions, version)) return;
  if (LevelLoader::Instance()->CurrentStageName() != _data.mapName) return;
  const Vector3 place = tutorialContainer->Transform().Position();
  const float x = static_cast<float>(_data.stage) * LevelLoader::GROUP_SECTION_SPACING;
  tutorialContainer->Transform().SetPosition({x, place.y, place.z + _data.ZPosition});
  tutorialContainer->SetActive(true);
  GameManager::Instance()->onStageWon.Add({*this, &BoardText::End});
  GameManager::Instance()->onGameOver.Add({*this, [this](bool won) {
                                             if (won) End();
                                           }});
}

void BoardText::End() {
  if (LevelLoader::Instance()->GetGroupSection() == _data.stage) tutorialContainer->SetActive(false);
}

}  // namespace quillmoor
