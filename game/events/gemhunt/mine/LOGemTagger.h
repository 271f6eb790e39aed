#pragma once

#include <map>
#include <memory>

#include "engine/Scene.h"
#include "game/events/gemhunt/Gem.h"

namespace engine {
class Template;
}

namespace quillmoor {

/// Says which gem a template shows. The template stands under the label "gems"; the gem itself is its first
/// child, which flies to the door.
class LOGemTagger : public engine::Component {
  WIRED
 public:
  /// Null, and a line in the log, when no template shows it.
  static std::shared_ptr<const engine::Template> GetGemTemplate(Gem::Definition gem);

 private:
  using Templates = std::map<Gem::Definition, std::shared_ptr<const engine::Template>>;
  static Templates InitializeGemTemplates();

  Gem::Definition definition{};
};

}  // namespace quillmoor
