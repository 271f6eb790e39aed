#pragma once

#include <cstdint>
#include <string>

#include "engine/time/TimeSpan.h"

namespace zephro {

/// How a download went.
struct ConfigResponse {
  engine::TimeSpan requestDuration;
  bool hasTimeout = false;
  int64_t payloadSize = 0;
  int64_t responseCode = -1;  // of the web server; -1 when none answered
  int currentTimeoutInMilliseconds = 5000;
  std::string url;
  std::string errorMessage;  // empty when all went well
  std::string json;          // empty when it did not
};

}  // namespace zephro
