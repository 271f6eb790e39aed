#include "game/meta/island/Diorama.h"

#include "game/core/localization/Localization.h"
#include "game/meta/island/UnlockableProp.h"

namespace quillmoor {

using namespace engine;

COMPONENT(Diorama, Component, Name)

const std::string& Diorama::DisplayName(std::string_view language) const {
  return Localization::KeyExist(Name) ? Localization::GetTranslation(Name, language) : Name;
}

const std::vector<Ref<UnlockableProp>>& Diorama::props() {
  if (_props.empty()) _props = Owner().FindAllBelow<UnlockableProp>();
  return _props;
}

int Diorama::GetPropCost(int index) {
  return index >= 0 && index < PropCount() ? props()[index]->BlocksToFill() : 0;
}

int Diorama::TotalCost() {
  int blocks = 0;
  for (const Ref<UnlockableProp>& building : props()) blocks += building->BlocksToFill();
  return blocks;
}

}  // namespace quillmoor
