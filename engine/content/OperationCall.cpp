#include "engine/content/OperationCall.h"

#include <algorithm>

namespace engine {

std::optional<OperationCall> OperationCall::Parse(std::string_view text) {
  OperationCall call;
  const size_t open = text.find('(');
  call._operation = text.substr(0, open);
  const auto isNamePart = [](char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; };
  if (call._operation.empty() || !std::ranges::all_of(call._operation, isNamePart)) return std::nullopt;
  if (open == std::string_view::npos) return call;
  if (!text.ends_with(')')) return std::nullopt;
  call._hasValue = true;
  call._value.text = text.substr(open + 1, text.size() - open - 2);
  const std::string& value = call._value.text;
  if (std::from_chars(value.data(), value.data() + value.size(), call._value.number).ec != std::errc()) {
    call._value.number = value == "true" ? 1 : 0;
  }
  return call;
}

Ref<Component> OperationCall::FindTarget(SceneObject& from) const {
  for (Ref<SceneObject> object = from; object; object = object->Parent()) {
    for (const auto& component : object->Components()) {
      if (component->IsAlive() && component->ClassOf().FindOperation(_operation)) return *component;
    }
  }
  return {};
}

bool OperationCall::Run(SceneObject& from) const {
  const Ref<Component> target = FindTarget(from);
  if (!target) {
    Log::Error(Format("{} asks for {}, but nothing above it can do that.", from.Path(), _operation));
    return false;
  }
  try {
    target->ClassOf().FindOperation(_operation)->call(*target, _value);
  } catch (const std::exception&) {
    LogFailure(Format("{} of {} failed", _operation, target->ClassOf().name));
    return false;
  }
  return true;
}

}  // namespace engine
