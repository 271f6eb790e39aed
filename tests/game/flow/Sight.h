#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/Maths.h"

namespace quillmoor {

/// What stands before the player during some moments, on the screen and in the world: of each thing the path,
/// the place, the size, the opacity and the clip that it has most of the time. Things that never rest are
/// known by how far they go.
class Sight {
 public:
  /// Adds what stands there now.
  void Look();
  /// What is otherwise in a second sight of the same, each thing a line.
  std::vector<std::string> Differences(const Sight& second) const;

 private:
  /// One number over all moments.
  struct Course {
    std::vector<float> values;
    float Middle() const;
    /// Between a little after the least and a little before the most.
    float Spread() const;
  };
  struct Thing {
    Course x, y, width, height, opacity;
    std::map<std::string, int> clips;
    std::string Clip() const;
  };
  void Add(const std::string& path, engine::Vector2 place, engine::Vector2 size, float opacity,
           std::string clip);
  void LookAtScreens();
  void LookAtWorld();
  bool IsThere(const Thing& thing) const;

  std::map<std::string, Thing> _things;
  std::map<std::string, int> _met;  // things of one path, in this look
  int _looks = 0;
};

}  // namespace quillmoor
