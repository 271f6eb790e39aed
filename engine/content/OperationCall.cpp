#include "engine/content/OperationCall.h"

#include <algorithm>
#include <cctype>

#include "engine/content/TextParsing.h"

namespace engine {

std::optional<OperationCall> OperationCall::Parse(std::string_view text) {
  text = Trimmed(text);
  OperationCall call;
  const size_t open = text.find('(');
  call._operation = Trimmed(text.substr(0, open));
  const auto isNamePart = [](char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; };
  const bool isName =
      !call._operation.empty() && !std::isdigit(static_cast<unsigned char>(call._operation[0]));
  if (!isName || !std::ranges::all_of(call._operation, isNamePart)) return std::nullopt;
  if (open == std::string_view::npos) return call;
  if (!text.ends_with(')')) return std::nullopt;
  const std::string_view value = Trimmed(text.substr(open + 1, text.size() - open - 2));
  call._hasValue = !value.empty();
  call._value.text = value;
  call._value.number = ReadNumber(value).value_or(value == "true" ? 1 : 0);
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
    Log::Error(
        Format("{} calls the operation {}, which no component above it has.", from.Path(), _operation));
    return false;
  }
  const auto kept = target->Hold();  // the operation may destroy it
  try {
    target->ClassOf().FindOperation(_operation)->call(*target, _value);
  } catch (const std::exception&) {
    LogFailure(Format("The operation {}, called by {}, failed", _operation, from.Path()));
    return false;
  }
  return true;
}

}  // namespace engine
