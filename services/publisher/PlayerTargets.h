#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/Fields.h"

namespace services {

/// What a tester has chosen on this phone, to see the game as others will.
struct TesterChoice {
  int server = 0;  // the players' service, the one for tests, or the developers'
  std::string appId, versionId, sandboxId;
  bool isDraft = false;
  std::vector<std::string> segments, cohorts, abTests;
  FIELDS(server, appId, versionId, sandboxId, isDraft, segments, cohorts, abTests)
};

/// A configuration that lets the publisher's other services choose for the same player.
class PlayerTargets {
 public:
  virtual ~PlayerTargets() = default;
  /// What the publisher was told of the player last.
  virtual std::map<std::string, std::string> SentTargets() const = 0;
  virtual TesterChoice Tester() const = 0;
};

}  // namespace services
