#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
}

namespace quillmoor {

enum class BoosterType;

/// The bar and the boosters over a running level.
class LevelHud : public engine::Component {
  WIRED
 public:
  void OpenSettings();
  /// By its place in the row.
  void UseBooster(int which);

 protected:
  void Awake() override;
  void Start() override;

 private:
  void ShowCoins();
  void ShowBoosters();
  static bool CanUse(BoosterType type);
  static void Act(BoosterType type);

  engine::Ref<engine::Label> coinCount;
  std::vector<engine::Ref<engine::Label>> _counts;
};

}  // namespace quillmoor
