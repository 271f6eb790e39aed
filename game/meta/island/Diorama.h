#pragma once

#include <string>
#include <vector>

#include "engine/Scene.h"

namespace quillmoor {

class UnlockableProp;

/// An island that the player builds. It stands on the outermost node of a template in `content/islands`; the
/// buildings below it are filled in the order of the file.
class Diorama : public engine::Component {
  WIRED
 public:
  /// In the player's language, or in the one named.
  const std::string& DisplayName(std::string_view language = {}) const;

  const std::vector<engine::Ref<UnlockableProp>>& props();
  int PropCount() { return static_cast<int>(props().size()); }
  /// 0 where there is no building.
  int GetPropCost(int index);
  int TotalCost();

 private:
  std::string Name;  // the key of its text, or the text itself
  std::vector<engine::Ref<UnlockableProp>> _props;
};

}  // namespace quillmoor
