#include "game/ui/panels/PanelLuckyAttemptBox.h"

namespace quillmoor {

COMPONENT(PanelLuckyAttemptBox, Panel, _gift, _title)

void PanelLuckyAttemptBox::Show() {
  Panel::Show();
  _title->SetActive(true);
}

void PanelLuckyAttemptBox::Hide() {
  _title->SetActive(false);
  Panel::Hide(true);
}

}  // namespace quillmoor
