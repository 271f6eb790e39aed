#include "game/ui/text/TMPStackTranslator.h"

#include "game/core/localization/Localization.h"
#include "game/ui/text/TMPStack.h"

namespace quillmoor {

using namespace engine;

COMPONENT(TMPStackTranslator, Component, key, prefix, suffix, _textStack)

void TMPStackTranslator::OnEnable() {
  if (!_textStack) _textStack = Owner().Find<TMPStack>();
  Localization::languageChanged().Remove({*this, &TMPStackTranslator::Translate});
  Localization::languageChanged().Add({*this, &TMPStackTranslator::Translate});
  if (!key.empty()) Translate();
}

void TMPStackTranslator::SetKey(std::string newKey) {
  key = std::move(newKey);
  Translate();
}

void TMPStackTranslator::Translate() {
  if (_textStack) _textStack->SetText(prefix + Localization::GetTranslation(key) + suffix);
}

}  // namespace quillmoor
