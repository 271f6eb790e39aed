#include "game/ui/BlockUI.h"

#include <stdexcept>

namespace quillmoor {

using namespace engine;

COMPONENT(BlockUI, Component, _blockerTransparent, _blockerNonTransparent)

void BlockUI::Awake() {
  SingletonBehaviour::Awake();
  if (!IsInstance()) return;
  Unblock();
  // Every scene starts free.
  Scenes::OnLoaded().Add({*this, [](const Scene&) { Unblock(); }});
}

void BlockUI::Block(BlockType blockType) {
  if (blockType != BlockType::Transparent && blockType != BlockType::NonTransparent) {
    throw std::out_of_range("blockType");
  }
  IsBlocked = true;
  const bool isTransparent = blockType == BlockType::Transparent;
  if (const Ref<BlockUI> screen = FindFirst<BlockUI>()) screen->Show(isTransparent, !isTransparent);
}

void BlockUI::Unblock() {
  IsBlocked = false;
  // None when the whole scene has gone meanwhile.
  if (const Ref<BlockUI> screen = FindFirst<BlockUI>()) screen->Show(false, false);
}

void BlockUI::Show(bool transparent, bool nonTransparent) {
  _blockerTransparent->SetActive(transparent);
  _blockerNonTransparent->SetActive(nonTransparent);
}

}  // namespace quillmoor
