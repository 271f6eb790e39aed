#pragma once

#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "engine/Scene.h"

namespace engine {

/// Test fixture with a game loop, but without a window. The test advances the clock with `Step`. A logged
/// warning or error fails the test, unless `TakeMessages` takes it.
class GameTest : public testing::Test {
 protected:
  GameTest() {
    _previous = Log::Listen([this](LogLevel level, const std::string& text) {
      if (level != LogLevel::Information) messages.push_back(text);
    });
  }
  ~GameTest() override {
    loop.reset();
    Log::Listen(_previous);
    for (const std::string& message : messages) ADD_FAILURE() << "logged: " << message;
  }
  void Step(float seconds = 0.1f, int count = 1) {
    for (int i = 0; i < count; ++i) loop->Step(seconds);
  }
  /// Returns the warnings and errors that were logged so far, and removes them, so that they do not fail the
  /// test.
  std::vector<std::string> TakeMessages() { return std::exchange(messages, {}); }

  std::unique_ptr<Loop> loop = std::make_unique<Loop>();
  std::vector<std::string> messages;

 private:
  Log::Listener _previous;
};

}  // namespace engine
