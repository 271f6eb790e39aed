#pragma once

#include "engine/Fields.h"

namespace quillmoor {

/// Assets that are downloaded over the network.
class AddressableRemoteConfig {
 public:
  bool isEnabled = false;
  int addressableVersion = 1;
  FIELDS(isEnabled, addressableVersion)
};

}  // namespace quillmoor
