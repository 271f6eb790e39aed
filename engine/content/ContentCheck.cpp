#include "engine/content/ContentCheck.h"

#include <map>

#include "engine/Format.h"
#include "engine/content/Catalogue.h"
#include "engine/content/Markup.h"
#include "engine/content/Mistakes.h"
#include "engine/content/Template.h"
#include "engine/content/TextSheet.h"
#include "engine/content/Theme.h"

namespace engine {

namespace {

std::map<std::string_view, ContentCheck::FileCheck>& FileChecks() {
  static std::map<std::string_view, ContentCheck::FileCheck> checks;
  return checks;
}
std::vector<void (*)()>& WholeChecks() {
  static std::vector<void (*)()> checks;
  return checks;
}

/// Once as it is read, and once as it is copied: some mistakes show only then.
void CheckTemplate(const std::string& address) {
  SceneObject& trial = SceneObject::Create("trial");
  Template::Load(address)->MakeCopy(trial);
  Destroy(Ref<SceneObject>(trial));
}

void CheckScene(const std::string& address) {
  constexpr std::string_view kFolder = "scenes/";
  if (!address.starts_with(kFolder)) {
    return Markup::Load(address)->Report("Scenes stand in the folder \"scenes\".");
  }
  // It never shows, so nothing in it wakes up.
  const auto trial = MakeLiving<Scene>(address.substr(kFolder.size()));
  Template::MakeScene(*trial);
}

[[maybe_unused]] const bool areFilesKnown = ContentCheck::AddFor("template", &CheckTemplate) &&
                                            ContentCheck::AddFor("scene", &CheckScene) &&
                                            ContentCheck::AddFor("theme", [](const std::string&) {});

void CheckFile(const std::string& address) {
  const auto file = Catalogue::Find(address);
  if (!file || file->extension() != ".xml") return;
  const auto markup = Markup::Load(address);
  if (!markup) return;
  const auto check = FileChecks().find(markup->Name());
  if (check != FileChecks().end()) return check->second(address);
  std::vector<std::string_view> names;
  for (const auto& [name, step] : FileChecks()) names.push_back(name);
  markup->Report(UnknownName("kind of file", markup->Name(), names));
}

}  // namespace

bool ContentCheck::AddFor(std::string_view element, FileCheck check) {
  return FileChecks().emplace(element, check).second;
}

bool ContentCheck::AddWhole(void (*check)()) {
  WholeChecks().push_back(check);
  return true;
}

std::vector<std::string> ContentCheck::Run() {
  const Mistakes::Gathering mistakes;
  Catalogue::Check();
  for (const std::string_view theme : Theme::Names()) Theme::Named(theme);
  TextSheet::ReadAll().Check();
  for (const std::string& address : Catalogue::InFolder("")) CheckFile(address);
  for (const auto check : WholeChecks()) check();
  return mistakes.Texts();
}

}  // namespace engine
