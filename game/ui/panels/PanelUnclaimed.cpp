#include "game/ui/panels/PanelUnclaimed.h"

#include "engine/ui/Label.h"
#include "game/core/localization/Localization.h"

namespace quillmoor {

using namespace engine;

COMPONENT(PanelUnclaimed, Panel, _tmpText, _tmpTextDescription)

void PanelUnclaimed::SetTitleKey(const std::string& key) {
  _title = Localization::GetTranslation(key);
  for (const Ref<Label>& text : _tmpText) text->SetText(_title);
}

void PanelUnclaimed::SetDescriptionKey(const std::string& key) {
  _description = Localization::GetTranslation(key);
  if (_tmpTextDescription) _tmpTextDescription->SetText(_description);
}

}  // namespace quillmoor
