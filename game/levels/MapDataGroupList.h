#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "game/levels/MapDataGroup.h"

namespace quillmoor {

class AnticipationMechanicsAnalyzer;

/// Levels in the order in which they are played, read from a text with one level a line. The names of its
/// stages count from the list's own folder.
class MapDataGroupList {
 public:
  /// Takes the name of the list, whatever its folder. Null when there is none.
  static std::shared_ptr<MapDataGroupList> Load(std::string_view name);

  std::string name;
  std::vector<MapDataGroup> mapGroupData;

  int Count() const { return static_cast<int>(mapGroupData.size()); }
  /// Made when somebody first asks: it reads many levels.
  const AnticipationMechanicsAnalyzer& GetAnticipationMechanicsAnalyzer() const;

 private:
  mutable std::shared_ptr<const AnticipationMechanicsAnalyzer> _anticipationMechanicsAnalyzer;
};

}  // namespace quillmoor
