#pragma once

#include <chrono>
#include <thread>

namespace engine {

/// Threads, files and servers take real time, and a busy machine draws it out: a test gives them a minute,
/// and lets the game go on meanwhile. Answers whether it has happened.
template <class Test, class Frame>
bool WaitPatiently(const Test& hasHappened, const Frame& playFrame) {
  using std::chrono::steady_clock;
  const auto end = steady_clock::now() + std::chrono::minutes(1);
  while (!hasHappened()) {
    if (steady_clock::now() > end) return false;
    std::this_thread::sleep_for(std::chrono::microseconds(200));
    playFrame();
  }
  return true;
}

}  // namespace engine
