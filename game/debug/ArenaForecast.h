#pragma once

namespace quillmoor {

/// Lives through arenas in each league, and tells which rank and prize players get who win so many levels a
/// day.
class ArenaForecast {
 public:
  static int Print();
};

}  // namespace quillmoor
