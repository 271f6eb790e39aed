#include "engine/ComponentClass.h"

#include "engine/Format.h"
#include "engine/Log.h"

namespace engine {

namespace {
template <class T>
using ByName = std::map<std::string_view, T>;
// These are filled before main() starts, so they are created on first use.
ByName<ComponentClass::Getter>& Classes() {
  static ByName<ComponentClass::Getter> classes;
  return classes;
}
ByName<std::vector<Operation>>& Operations() {
  static ByName<std::vector<Operation>> operations;
  return operations;
}
}  // namespace

const ComponentClass* ComponentClass::Find(std::string_view name) {
  const auto found = Classes().find(name);
  return found == Classes().end() ? nullptr : &found->second();
}

std::vector<std::string_view> ComponentClass::Names() {
  std::vector<std::string_view> names;
  for (const auto& [name, getter] : Classes()) names.push_back(name);
  return names;
}

const Operation* ComponentClass::FindOperation(std::string_view operation) const {
  for (const ComponentClass* c = this; c; c = c->base) {
    const auto found = Operations().find(c->name);
    if (found == Operations().end()) continue;
    for (const Operation& candidate : found->second) {
      if (candidate.name == operation) return &candidate;
    }
  }
  return nullptr;
}

std::vector<std::string_view> ComponentClass::OperationNames() const {
  std::vector<std::string_view> names;
  for (const ComponentClass* c = this; c; c = c->base) {
    const auto found = Operations().find(c->name);
    if (found == Operations().end()) continue;
    for (const Operation& operation : found->second) names.push_back(operation.name);
  }
  return names;
}

bool ComponentClass::Register(std::string_view name, Getter getter) {
  if (Classes().emplace(name, getter).second) return true;
  Log::Error(Format("Two component classes are called {}; templates can use only the first.", name));
  return false;
}

bool ComponentClass::RegisterOperations(std::string_view name, std::vector<Operation> operations) {
  return Operations().emplace(name, std::move(operations)).second;
}

}  // namespace engine
