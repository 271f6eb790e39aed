#pragma once

#include <filesystem>
#include <functional>
#include <string>

#include "engine/Log.h"
#include "engine/app/App.h"
#include "engine/time/DateTime.h"

namespace quillmoor {

/// Headless game with the release configuration and a simulated clock, to forecast months of play in seconds.
/// Logs only warnings and errors, so that the printed tables stay readable.
class GameSimulation {
 public:
  GameSimulation();
  ~GameSimulation();

  /// Runs `play` with a new player at `level`, from Monday, 10 March 2025, on. `play` moves the clock.
  void Simulate(int level, const std::function<void(engine::DateTime& now)>& play);
  /// Runs one frame: removes destroyed objects, and continues waiting coroutines.
  void RunFrame(float seconds = 0.1f);

 private:
  engine::Log::Listener _formerLog;
  engine::App _app;
  std::string _folder;
  int _players = 0;
  engine::DateTime _now;
};

}  // namespace quillmoor
