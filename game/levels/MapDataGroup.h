#pragma once

#include <string>
#include <vector>

namespace quillmoor {

/// A level: its stages in the order of play, by their addresses.
class MapDataGroup {
 public:
  std::vector<std::string> mapDataSectionsRef;

  int stageCount() const { return static_cast<int>(mapDataSectionsRef.size()); }
  /// Two levels with the same stages have the same text.
  std::string ToString() const;
  /// With a space between them; without those that cannot be read.
  std::string GetStageNames() const;

  bool operator==(const MapDataGroup&) const = default;
};

}  // namespace quillmoor
