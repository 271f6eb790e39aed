#pragma once

#include <algorithm>
#include <optional>
#include <vector>

#include "engine/Fields.h"

namespace quillmoor {

/// What a visit with a wrong clock has replaced. It waits until the clock stands in its time again. Keep it
/// in the same file as what has replaced it: whenever the game is killed, the player has each of them once.
template <class T>
struct PutAside {
  /// The oldest ones are forgotten: most of them were over in truth.
  void Put(T replaced) {
    constexpr size_t kMost = 4;
    if (waiting.size() >= kMost) waiting.erase(waiting.begin());
    waiting.push_back(std::move(replaced));
  }
  /// The newest one whose time it is.
  template <class Test>
  std::optional<T> TakeBack(const Test& isItsTime) {
    for (auto one = waiting.rbegin(); one != waiting.rend(); ++one) {
      if (!isItsTime(*one)) continue;
      T back = std::move(*one);
      waiting.erase(std::next(one).base());
      return back;
    }
    return std::nullopt;
  }

  std::vector<T> waiting;
  FIELDS(waiting)
};

}  // namespace quillmoor
