#pragma once

#include <functional>
#include <memory>

#include "engine/files/Json.h"
#include "game/liveoffers/download/CacheSystem.h"
#include "game/liveoffers/download/ConfigResponse.h"

namespace zephro {

/// A list of the publisher's, and where it came from.
struct LoadedConfig {
  ConfigResponse response;
  std::string text;
  engine::JsonValue json;  // null when there is no list at all
};

/// Brings the publisher's lists.
class ConfigLoader {
 public:
  using Judge = std::function<bool(const engine::JsonValue&)>;

  static engine::Task<ConfigResponse> GetConfigAsync(std::string url, int timeoutInMilliseconds = 5000);

  /// What the service sends now; else what it has sent last; else `own`. A text that cannot be read, or does
  /// not hold what is wanted, gives way to the next one, and only a good one is kept.
  static engine::Task<LoadedConfig> Load(std::string url, std::shared_ptr<CacheSystem> cache, std::string own,
                                         Judge isGood);
};

}  // namespace zephro
