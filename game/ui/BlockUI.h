#pragma once

#include "game/core/SingletonBehaviour.h"

namespace quillmoor {

/// Covers the whole screen while something runs that no tap may disturb. It is not counted: one `Unblock`
/// ends every block. Tie a block to its scope, so that it falls on every way out: `const Finally
/// unblocked(&BlockUI::Unblock);`
class BlockUI : public SingletonBehaviour<BlockUI> {
  WIRED
 public:
  enum class BlockType : int32_t { Transparent = 0, NonTransparent = 1 };
  static void Block(BlockType blockType);
  static void Unblock();
  static inline bool IsBlocked = false;

 protected:
  void Awake() override;

 private:
  void Show(bool transparent, bool nonTransparent);
  engine::Ref<engine::SceneObject> _blockerTransparent, _blockerNonTransparent;
};

}  // namespace quillmoor
