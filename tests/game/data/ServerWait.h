#pragma once

#include "server/GameServer.h"
#include "services/server/OakmereServer.h"

namespace quillmoor {

/// The number of checks for a response; they take a minute of real time at least.
constexpr int kUntilResponse = 300'000;

/// Returns how often a frame checks for the server's response. A working server responds early in game time,
/// however busy this machine is; one that ignores all requests never does.
inline int ChecksPerFrame(const services::OakmereServer& line) {
  using server::SimulatedFault;
  constexpr int kSome = 20;
  const server::GameServer* server = line.InnerServer();
  if (!server) return kSome;
  if (server->simulatedFault == SimulatedFault::None && server->delayMilliseconds == 0) return kUntilResponse;
  const bool isSilent =
      server->simulatedFault == SimulatedFault::Silent || server->simulatedFault == SimulatedFault::Gone;
  const bool endsSoon = line.timeoutFactor < 1;
  return isSilent && !endsSoon && server->HasSimulatedFault("") ? 0 : kSome;
}

}  // namespace quillmoor
