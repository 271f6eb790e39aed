#include "game/events/gemhunt/mine/LOGemTagger.h"

#include "engine/content/Catalogue.h"
#include "engine/content/Template.h"

namespace quillmoor {

using namespace engine;

COMPONENT(LOGemTagger, Component, definition)

LOGemTagger::Templates LOGemTagger::InitializeGemTemplates() {
  Templates templates;
  for (const std::string& address : Catalogue::WithLabel("gems")) {
    auto gem = Template::Load(address);
    SceneObject& copy = gem->MakeCopy();
    if (const Ref<LOGemTagger> tag = copy.Find<LOGemTagger>()) templates[tag->definition] = std::move(gem);
    Destroy(copy);
  }
  return templates;
}

std::shared_ptr<const Template> LOGemTagger::GetGemTemplate(Gem::Definition gem) {
  static const Templates templates = InitializeGemTemplates();
  const auto found = templates.find(gem);
  if (found != templates.end()) return found->second;
  Log::Error(Format("No template with the label \"gems\" shows {}.", NameOf(gem)));
  return nullptr;
}

}  // namespace quillmoor
