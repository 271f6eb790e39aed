#pragma once

#include <string>

#include "engine/Fields.h"

namespace quillmoor {

/// One booster that can be used for a video, for players who never bought anything.
class BoostersWithRvRemote {
 public:
  bool boostersRvPermanent = false;
  std::string boosterToBeAffected = "Shuffle";
  int boostersWithRvLevel = 75;
  FIELDS(boostersRvPermanent, boosterToBeAffected, boostersWithRvLevel)
};

}  // namespace quillmoor
