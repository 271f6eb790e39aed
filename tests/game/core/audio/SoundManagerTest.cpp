#include "engine/content/Template.h"
#include "game/core/audio/AudioManager.h"
#include "game/core/audio/SoundManager.h"
#include "game/core/notifications/NotificationsManager.h"
#include "game/core/notifications/NotificationsWrapper.h"
#include "tests/game/core/CoreTest.h"

namespace quillmoor {

using namespace engine;

class SoundManagerTest : public CoreTest {
 protected:
  static size_t CountPlaying() {
    const auto sources = FindAll<AudioSource>();
    return std::ranges::count_if(sources, [](const Ref<AudioSource>& source) { return source->IsPlaying(); });
  }
};

TEST_F(SoundManagerTest, SoundAndNotificationServicesSurviveSceneChanges) {
  SoundManager::PlayTap();  // does nothing, because there is no `SoundManager` yet
  web->Serve(TrustedTime::ServerEndpoint, R"({"epoch_seconds": 1750000000})");
  Template::Load("lasting-services")->Show();
  const auto former = Scenes::SetMaker([](Scene&) { return true; });
  Scenes::Load("Market");
  Step(0.1f, 3);
  Scenes::SetMaker(former);
  EXPECT_TRUE(AudioManager::Exists() && NotificationsManager::Exists() && NotificationsManager::wrapper());

  size_t playing = 0;
  for (const auto play : {&SoundManager::PlayTap, &SoundManager::PlaySpawnBlock, &SoundManager::PlayBlockHit,
                          &SoundManager::PlayMatch, &SoundManager::NewPlayMatch, &SoundManager::PlayWin,
                          &SoundManager::PlayUnlock, &SoundManager::PlayCoinCollect,
                          &SoundManager::PlayBalloonPop, &SoundManager::PlayDailyBonusIntro}) {
    play();
    EXPECT_EQ(CountPlaying(), ++playing);
  }
  SoundSwitch::SetMuted(true);
  Step(3);
  SoundManager::PlayWin();
  EXPECT_EQ(CountPlaying(), 0u);
}

}  // namespace quillmoor
