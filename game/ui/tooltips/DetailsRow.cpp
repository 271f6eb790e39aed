#include "game/ui/tooltips/DetailsRow.h"

#include "engine/ui/Label.h"
#include "engine/ui/PictureView.h"
#include "game/ui/text/TMPStack.h"

namespace quillmoor {

using namespace engine;

COMPONENT(DetailsRow, Component, _lblName, _lblAmount, _tsName, _tsAmount, _icon)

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
  if (_tsName) _tsName->SetText(name);
}

void DetailsRow::SetAmount(const std::string& amount) {
  if (_lblAmount) _lblAmount->SetText(amount);
  if (_tsAmount) _tsAmount->SetText(amount);
}

}  // namespace quillmoor
