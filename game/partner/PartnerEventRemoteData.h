#pragma once

#include "engine/time/DateTime.h"

namespace quillmoor {

/// What the server says of the running partner event.
class PartnerEventRemoteData {
 public:
  engine::DateTime UTCStartDate;
  engine::DateTime UTCEndDate;
};

}  // namespace quillmoor
