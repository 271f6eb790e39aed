#pragma once

#include <string>

#include "engine/Fields.h"

namespace quillmoor {

/// Where new content comes from: the setting `content/asset-hosts.json`. On a developer's machine the folder
/// "asset-host" among the saved files stands in for both.
struct AssetHosts {
  std::string development, release;
  FIELDS(development, release)

  static const AssetHosts& Known();
};

}  // namespace quillmoor
