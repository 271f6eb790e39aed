#pragma once

#include <string>
#include <vector>

#include "engine/Fields.h"

namespace quillmoor {

/// The levels that introduce a new item on the board, three for each item.
class FTUERemoteConfig {
 public:
  std::vector<std::string> iceTutorial = {"levels/onboarding/ice-1", "levels/onboarding/ice-2",
                                          "levels/onboarding/ice-3"};
  std::vector<std::string> lockAndKeyTutorial = {"levels/onboarding/lock-1", "levels/onboarding/lock-2",
                                                 "levels/onboarding/lock-3"};
  std::vector<std::string> glueTutorial = {"levels/onboarding/glue-1", "levels/onboarding/glue-2",
                                           "levels/onboarding/glue-3"};
  std::vector<std::string> pinataTutorial = {"levels/onboarding/pinata-1", "levels/onboarding/pinata-2",
                                             "levels/onboarding/pinata-3"};
  FIELDS(iceTutorial, lockAndKeyTutorial, glueTutorial, pinataTutorial)
};

}  // namespace quillmoor
