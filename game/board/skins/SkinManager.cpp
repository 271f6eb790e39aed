#include "game/board/skins/SkinManager.h"

#include "engine/content/Template.h"
#include "game/board/skins/Skin.h"
#include "game/core/SavedFiles.h"

namespace quillmoor {

using namespace engine;

COMPONENT(SkinManager, Component, _skins)

namespace {
Ref<SkinManager> instance;
}

Ref<SkinManager> SkinManager::Instance() {
  return instance;
}

void SkinManager::Awake() {
  if (instance) return Destroy(Ref<Component>(*this));
  instance = *this;
  Scenes::KeepAlways(Owner());
  for (int i = 0; i < std::ssize(_skins); ++i) {
    unlocked.push_back(i == 0 || SavedFiles::Preferences().GetInt(Format("skin{}Unlocked", i)) == 1);
  }
}

Skin& SkinManager::InstantiateSkin(int index) const {
  const bool isKnown = index >= 0 && index < std::ssize(_skins);
  return *Template::Load("skins/" + _skins.at(isKnown ? index : 0))->MakeCopy().FindBelow<Skin>();
}

}  // namespace quillmoor
