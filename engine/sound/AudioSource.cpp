#include "engine/sound/AudioSource.h"

namespace engine {

COMPONENT(AudioSource, Component, _clip, _volume, _pitch, _isLoop, _playsAtOnce)
OPERATIONS(AudioSource, Play, Stop)

void AudioSource::OnEnable() {
  if (_playsAtOnce) Play();
}

void AudioSource::PlayDelayed(float seconds) {
  Stop();
  if (!IsActiveAndEnabled()) return;
  _device = SoundDevice::Current();
  _sound = _device->Play(_clip, {.volume = _volume, .pitch = _pitch, .isLoop = _isLoop, .delay = seconds});
}

void AudioSource::Stop() {
  if (_device) _device->Stop(std::exchange(_sound, 0));
}

bool AudioSource::IsPlaying() const {
  return _device && _device->IsPlaying(_sound);
}

void AudioSource::SetVolume(float volume) {
  _volume = volume;
  if (_device) _device->SetVolume(_sound, volume);
}

void AudioSource::SetPitch(float pitch) {
  _pitch = pitch;
  if (_device) _device->SetPitch(_sound, pitch);
}

}  // namespace engine
