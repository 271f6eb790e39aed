#pragma once

#include <map>
#include <string>

namespace zephro::offers {

/// How often each trigger was fired in this run, by its name in small letters: for the testers' screen.
struct FiredTriggers {
  static inline std::map<std::string, int> counts;
};

}  // namespace zephro::offers
