#pragma once

#include "engine/Scene.h"

namespace services {

/// Faults that a fake service can simulate, to test code that waits for its response.
enum class SimulatedFault { None, Fails, RespondsLate, RespondsTwice, NeverResponds };

/// Delay of a late response, in seconds.
inline constexpr float kLateResponse = 20;

/// Waits until a fake service responds: for a frame, `kLateResponse` seconds, or for ever.
inline engine::Task<> SimulateResponseTime(SimulatedFault simulatedFault) {
  co_await engine::NextFrame();
  if (simulatedFault == SimulatedFault::RespondsLate) co_await engine::RealSeconds(kLateResponse);
  if (simulatedFault == SimulatedFault::NeverResponds) co_await engine::Completion<>();
}

}  // namespace services
