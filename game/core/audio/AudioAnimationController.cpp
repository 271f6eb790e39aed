#include "game/core/audio/AudioAnimationController.h"

#include "game/core/audio/AudioEvent.h"

namespace quillmoor {

COMPONENT(AudioAnimationController, Component)
OPERATIONS(AudioAnimationController, PlayAudioEvent, StopAudioEvent)

void AudioAnimationController::PlayAudioEvent(const std::string& audioEvent) {
  AudioEvent(audioEvent).Play(Owner());
}

void AudioAnimationController::StopAudioEvent(const std::string& audioEvent) {
  AudioEvent(audioEvent).Stop(Owner());
}

}  // namespace quillmoor
