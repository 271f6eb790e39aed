#pragma once

#include <string>

#include "engine/Scene.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// Adds a fixed prefix and suffix to a translated text, such as a bullet or a colon. Put it beside the label.
class TranslatorExtender : public engine::Component {
  REFLECTED
 public:
  /// Uses the player's language if `language` is empty.
  void Translate(const std::string& language = {});

 protected:
  void OnEnable() override;

 private:
  void OnLanguageChanged() { Translate(); }
  std::string key, prefix, suffix;
  engine::Ref<engine::Label> _text{engine::Optional};
};

}  // namespace quillmoor
