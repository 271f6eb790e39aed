#include "game/ui/tooltips/DetailsRow.h"

#include "engine/ui/Label.h"
#include "engine/ui/PictureView.h"

namespace quillmoor {

using namespace engine;

COMPONENT(DetailsRow, Component, _lblName, _lblAmount, _icon)

void DetailsRow::SetDetails(const ItemDetails& details) {
  SetIcon(details.icon);
  SetName(details.description);
  SetAmount(details.amount);
}

void DetailsRow::SetIcon(const std::string& icon) {
  if (_icon) _icon->SetPicture(icon);
}

void DetailsRow::SetName(const std::string& name) {
  if (_lblName) _lblName->SetText(name);
}

void DetailsRow::SetAmount(const std::string& amount) {
  if (_lblAmount) _lblAmount->SetText(amount);
}

}  // namespace quillmoor
