#include "game/ui/text/TranslatorExtender.h"

#include "engine/ui/Label.h"
#include "game/core/localization/Localization.h"

namespace quillmoor {

using namespace engine;

COMPONENT(TranslatorExtender, Component, key, prefix, suffix)

void TranslatorExtender::OnEnable() {
  Localization::languageChanged().Remove({*this, &TranslatorExtender::OnLanguageChanged});
  Localization::languageChanged().Add({*this, &TranslatorExtender::OnLanguageChanged});
  Translate();
}

void TranslatorExtender::Translate(const std::string& language) {
  if (!_text) _text = Owner().Find<Label>();
  if (_text) _text->SetText(prefix + Localization::GetTranslation(key, language) + suffix);
}

}  // namespace quillmoor
