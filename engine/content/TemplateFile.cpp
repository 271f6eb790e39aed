#include "engine/content/TemplateFile.h"

#include <algorithm>
#include <map>
#include <mutex>
#include <utility>

#include "engine/Format.h"
#include "engine/content/Catalogue.h"

namespace engine {

namespace {
constexpr std::string_view kReserved[] = {"name", "if", "repeat"};

std::recursive_mutex mutex;
template <class T>
using Cache = std::map<std::string, T, std::less<>>;
struct Files {
  std::optional<uint32_t> version;  // of the catalogue that they were read from
  Cache<std::shared_ptr<const TemplateFile>> byAddress, byName;
};

Files& CurrentFiles() {
  static Files files;
  if (files.version != Catalogue::Version()) files = {Catalogue::Version()};
  return files;
}

bool IsXml(std::string_view address) {
  const auto file = Catalogue::Find(address);
  return file && file->extension() == ".xml";
}
std::string_view LastName(std::string_view address) {
  return address.substr(address.rfind('/') + 1);
}
}  // namespace

std::shared_ptr<const TemplateFile> TemplateFile::WithName(std::string_view name) {
  const std::lock_guard lock(mutex);
  auto& byName = CurrentFiles().byName;
  if (const auto known = byName.find(name); known != byName.end()) return known->second;
  std::shared_ptr<const TemplateFile> found;
  for (const std::string& address : Catalogue::WithName(name)) {
    if (!IsXml(address)) continue;
    const auto file = Load(address);
    if (!file || file->IsScene()) continue;
    if (found) {
      file->Outer().Report(Format("{} is a template of the same name.", found->Outer().Place().Text()));
    } else {
      found = file;
    }
  }
  return byName.emplace(name, found).first->second;
}

std::shared_ptr<const TemplateFile> TemplateFile::Load(std::string_view address) {
  const std::lock_guard lock(mutex);
  auto& byAddress = CurrentFiles().byAddress;
  if (const auto known = byAddress.find(address); known != byAddress.end()) return known->second;
  auto file = Read(address);
  return byAddress.emplace(address, std::move(file)).first->second;
}

std::vector<std::string> TemplateFile::Names() {
  std::vector<std::string> names;
  for (const std::string& address : Catalogue::InFolder("")) {
    if (IsXml(address)) names.emplace_back(LastName(address));
  }
  return names;
}

std::shared_ptr<const TemplateFile> TemplateFile::Read(std::string_view address) {
  const auto markup = Markup::Load(address);
  if (!markup || (markup->Name() != "template" && markup->Name() != "scene")) return nullptr;
  auto file = std::make_shared<TemplateFile>();
  file->_name = LastName(address);
  file->_outer = markup;
  for (const Markup& child : markup->Children()) file->Explore(child);
  file->CheckRoot();
  file->CheckParameters();
  return file;
}

void TemplateFile::Explore(const Markup& element) {
  if (element.Name() == "slot") {
    if (std::exchange(_hasSlot, true)) element.Report("A template can have only one slot.");
    element.AllowAttributes({});
  }
  for (const Markup::Attribute& attribute : element.Attributes()) {
    if (attribute.name == "name") _parts.insert(attribute.value);
    EachParameter(attribute.value, [this](std::string_view name, size_t) { _usedParameters.emplace(name); });
  }
  for (const Markup& child : element.Children()) Explore(child);
}

void TemplateFile::CheckRoot() {
  for (const Markup& child : _outer->Children()) {
    if (IsComponent(child)) {
      child.Report(Format("{} needs an object around it.", child.Name()));
    } else if (IsScene()) {
      continue;
    } else if (child.Name() == "slot") {
      child.Report("A slot needs an object around it.");
    } else if (_root) {
      child.Report(Format("A template can have only one outermost object; {} is the second.", child.Name()));
    } else {
      _root = &child;
    }
  }
  if (!IsScene() && !_root) _outer->Report("This template is empty.");
}

void TemplateFile::CheckParameters() const {
  for (const Markup::Attribute& parameter : _outer->Attributes()) {
    if (std::ranges::find(kReserved, parameter.name) != std::end(kReserved)) {
      _outer->Report(parameter, Format("A parameter cannot be called {}.", parameter.name));
    } else if (!_usedParameters.contains(parameter.name)) {
      _outer->Report(parameter, Format("The parameter {} is never used.", parameter.name));
    }
  }
}

}  // namespace engine
