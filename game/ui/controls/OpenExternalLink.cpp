#include "game/ui/controls/OpenExternalLink.h"

#include "services/phone/PhoneServices.h"

namespace quillmoor {

using namespace engine;

COMPONENT(OpenExternalLink, Component, url)
OPERATIONS(OpenExternalLink, OpenLink)

void OpenExternalLink::OpenLink() {
  const auto phone = services::PhoneServices::ThePhone();
  if (phone && !phone->Open(url)) Log::Warning(Format("Cannot open the link \"{}\".", url));
}

}  // namespace quillmoor
