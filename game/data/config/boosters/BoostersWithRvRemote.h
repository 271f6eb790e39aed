#pragma once

#include <string>

#include "engine/Fields.h"

namespace quillmoor {

/// One booster that players who have never bought anything can use for a rewarded video.
class BoostersWithRvRemote {
 public:
  bool boostersRvPermanent = false;
  std::string boosterToBeAffected = "Shuffle";
  int boostersWithRvLevel = 75;
  FIELDS(boostersRvPermanent, boosterToBeAffected, boostersWithRvLevel)
};

}  // namespace quillmoor
