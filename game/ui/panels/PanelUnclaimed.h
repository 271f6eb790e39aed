#pragma once

#include <string>
#include <vector>

#include "game/ui/panels/Panel.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// Shows rewards that the player has not claimed yet, and says where they come from.
class PanelUnclaimed : public Panel {
  REFLECTED
 public:
  const std::string& titleKey() const { return _title; }
  /// Shows the text with this key on all labels of the title.
  void SetTitleKey(const std::string& key);
  const std::string& descriptionKey() const { return _description; }
  void SetDescriptionKey(const std::string& key);

 private:
  std::vector<engine::Ref<engine::Label>> _tmpText;
  engine::Ref<engine::Label> _tmpTextDescription{engine::Optional};
  std::string _title, _description;
};

}  // namespace quillmoor
