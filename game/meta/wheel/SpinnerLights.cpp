#include "game/meta/wheel/SpinnerLights.h"

#include "engine/world/ModelView.h"

namespace quillmoor {

using namespace engine;

COMPONENT(SpinnerLights, Component, lights, _lit, _unlit, lightDuration, lightIndex, lightIndex2)

void SpinnerLights::Start() {
  _lastLightTime = Clock::Now();
  Draw();
}

void SpinnerLights::Update() {
  if (Clock::Now() <= _lastLightTime + lightDuration) return;
  _lastLightTime = Clock::Now();
  const auto count = static_cast<int>(lights.size());
  lightIndex = (lightIndex + 1) % count;
  lightIndex2 = (lightIndex2 + 1) % count;
  Draw();
}

void SpinnerLights::Draw() {
  for (int i = 0; i < static_cast<int>(lights.size()); ++i) {
    const bool isLit = i == lightIndex || i == lightIndex2;
    for (const Ref<ModelView>& lamp : lights[i]->FindAllBelow<ModelView>())
      lamp->light = isLit ? _lit : _unlit;
  }
}

}  // namespace quillmoor
