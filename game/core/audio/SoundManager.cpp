#include "game/core/audio/SoundManager.h"

#include <cmath>

#include "engine/Random.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/levels/AudioRemoteConfig.h"

namespace quillmoor {

using namespace engine;

COMPONENT(SoundManager, Component, tapSound, matchSound, newMatchSound, spawnBuildBlock, blockHit, winSound,
          unlockSound, coinSound, dailyBonusIntro, dailyBonusPop, _coinBasePitch)

Ref<AudioSource> SoundManager::Find(Source source) {
  return Exists() && !isMuted() ? (*Instance()).*source : Ref<AudioSource>();
}

void SoundManager::PlayOnce(Source source, float delay) {
  const Ref<AudioSource> sound = Find(source);
  if (sound && !sound->IsPlaying()) sound->PlayDelayed(delay);
}

void SoundManager::NewPlayMatch() {
  constexpr float kDelay = 0.2f;
  if (!RemoteConfigsLoader::audioRemoteConfig.isNewAudioEnabled)
    PlayOnce(&SoundManager::newMatchSound, kDelay);
}

void SoundManager::PlayCoinCollect() {
  constexpr float kSemitone = 1.05946f;
  const Ref<AudioSource> sound = Find(&SoundManager::coinSound);
  if (!sound || sound->IsPlaying()) return;
  sound->SetPitch(Instance()->_coinBasePitch + std::pow(kSemitone, Random::Number(-1, 1)));
  sound->Play();
}

void SoundManager::PlayBalloonPop() {
  const Ref<AudioSource> sound = Find(&SoundManager::dailyBonusPop);
  if (!sound) return;
  sound->SetPitch(1 + Random::Number(-0.1f, 0.1f));
  sound->Play();
}

void SoundManager::PlayDailyBonusIntro() {
  if (const Ref<AudioSource> sound = Find(&SoundManager::dailyBonusIntro)) sound->Play();
}

void SoundManager::ToggleMute() {
  if (!RemoteConfigsLoader::audioRemoteConfig.isNewAudioEnabled) SoundSwitch::SetMuted(!isMuted());
}

}  // namespace quillmoor
