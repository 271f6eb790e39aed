#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
}

namespace quillmoor {

class CollectGroupUI;

/// The counter to which coins fly: of those that can be seen, the one that came last.
class StatusBarCoins : public engine::Component {
  WIRED
 public:
  /// None where no screen has a counter.
  static engine::Ref<StatusBarCoins> Instance();

  /// Coins that the player owns already fly here from a place on the screen, and are counted as they land.
  /// Where no screen has a counter, they are only counted.
  static engine::Ref<CollectGroupUI> FlyIn(int coins, engine::Vector3 from);
  /// The same with large coins, for what happens rarely.
  static engine::Ref<CollectGroupUI> FlyInLarge(int coins, engine::Vector3 from);

  /// Counts from one number to the other.
  void AnimateCoins(int from, int to, float duration);

  /// The icon that the coins hit.
  engine::Ref<engine::SceneObject> coinsContainer;
  engine::Ref<engine::Label> coinsText;

 private:
  engine::MotionHandle _counting;
};

}  // namespace quillmoor
