#pragma once

#include <functional>

#include "engine/Scene.h"

namespace quillmoor {

/// Calls the game server so that no failure reaches the caller.
class OakmereWrapper {
 public:
  /// Returns the result of `func`, or logs the exception and returns `resultOnError`.
  template <class T>
  static engine::Task<T> ExecuteInlineWithExceptionHandling(std::function<engine::Task<T>()> func,
                                                            T resultOnError) {
    try {
      co_return co_await func();
    } catch (const std::exception& failure) {
      engine::Log::Error(std::string("OakmereWrapper caught an exception: ") + failure.what());
    }
    co_return resultOnError;
  }
};

}  // namespace quillmoor
