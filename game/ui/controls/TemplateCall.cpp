#include "game/ui/controls/TemplateCall.h"

#include "engine/content/OperationCall.h"

namespace quillmoor {

using namespace engine;

void CallOn(Event<>& event, const std::string& operation, Component& asker) {
  if (operation.empty()) return;
  const auto call = OperationCall::Parse(operation);
  if (!call) return Log::Error(Format("{}: invalid operation \"{}\".", asker.Owner().Path(), operation));
  event.Add({asker, [&asker, call = *call] { call.Run(asker.Owner()); }});
}

}  // namespace quillmoor
