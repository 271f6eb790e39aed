#pragma once

#include "game/core/SavedFiles.h"
#include "game/levels/MapData.h"

namespace quillmoor {

/// A board item that the main road teaches when it first comes. Other modes pass over levels with it until
/// the player has won that one.
struct MechanicLesson {
  MapData::Mechanic mechanic;
  const char* key;  // of the preference that remembers it

  bool IsLearnt() const { return SavedFiles::Preferences().GetInt(key) != 0; }
  void SetLearnt(bool isLearnt) const { SavedFiles::Preferences().SetInt(key, isLearnt); }
};

inline constexpr MechanicLesson kMechanicLessons[] = {
    {MapData::Mechanic::Ice, "iceTutorialCompleted"},
    {MapData::Mechanic::LockAndKey, "lockAndKeyTutorialCompleted"},
    {MapData::Mechanic::Glue, "glueTutorialCompleted"},
    {MapData::Mechanic::Pinata, "pinataTutorialCompleted"}};

}  // namespace quillmoor
