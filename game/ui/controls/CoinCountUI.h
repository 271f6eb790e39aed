#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// A text that always tells how many coins the player has, but for `WrappedCoins`. It counts up what was won;
/// what was spent is gone at once.
class CoinCountUI : public engine::Component {
  WIRED
 public:
  /// Coins that were paid already and are about to fly: every counter waits for them, and counts them as soon
  /// as the player's coins are told to have changed.
  static void HoldBack(int coins);
  /// Every counter goes on to what it should show now.
  static void CountAll();
  /// What counters show when nothing flies.
  static int Visible();

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnCoinsChanged();
  void ShowCoins();
  void Show(int coins);
  static std::string Written(int coins);

  engine::Ref<engine::Label> coinText{engine::Optional};
  int _shown = 0;
  engine::MotionHandle _counting;
};

}  // namespace quillmoor
