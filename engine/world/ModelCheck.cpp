#include <set>

#include "engine/Format.h"
#include "engine/content/Catalogue.h"
#include "engine/content/ContentCheck.h"
#include "engine/content/Markup.h"
#include "engine/draw/Model.h"

// Content check: opens all models, and reports parts of clips that neither a model nor a template has.

namespace engine {

namespace {

using Names = std::set<std::string>;

void AddNames(const Markup& element, Names& names) {
  names.insert(element.Text("name", element.Name()));
  for (const Markup& child : element.Children()) AddNames(child, names);
}

void CheckParts(const Markup& clip, const Names& known) {
  for (const Markup& part : clip.Children()) {
    const Markup::Attribute* name = part.Name() == "part" ? part.Find("name") : nullptr;
    if (name && name->value != "self" && !known.contains(name->value))
      part.Report(*name, UnknownName("object", name->value,
                                     std::vector<std::string_view>(known.begin(), known.end())));
  }
}

[[maybe_unused]] const bool isKnown = ContentCheck::AddCheck([] {
  Names names;
  for (const std::string& address : Catalogue::InFolder("models")) {
    for (const Model::Node& node : Model::Load(*Catalogue::Find(address)).nodes) names.insert(node.name);
  }
  std::vector<std::shared_ptr<const Markup>> clips;
  for (const std::string& address : Catalogue::InFolder("")) {
    const auto file = Catalogue::Find(address)->extension() == ".xml" ? Markup::Load(address) : nullptr;
    if (!file) continue;
    if (file->Name() == "clip") {
      clips.push_back(file);
    } else {
      AddNames(*file, names);
    }
  }
  for (const auto& clip : clips) CheckParts(*clip, names);
});

}  // namespace

}  // namespace engine
