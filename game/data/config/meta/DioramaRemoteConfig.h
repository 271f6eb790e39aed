#pragma once

#include "engine/Fields.h"

namespace quillmoor {

/// The islands that the player builds.
class DioramaRemoteConfig {
 public:
  bool UseNumberedDiorama = true;
  int LastDioramaIndex = 24;
  bool UseSagaMap = false;
  FIELDS(UseNumberedDiorama, LastDioramaIndex, UseSagaMap)
};

}  // namespace quillmoor
