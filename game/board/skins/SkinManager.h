#pragma once

#include "engine/Scene.h"

namespace quillmoor {

class Skin;

/// Knows all skins there are, and which the player may wear.
class SkinManager : public engine::Component {
  WIRED
 public:
  /// None where no figures are dressed.
  static engine::Ref<SkinManager> Instance();

  /// A copy that is switched off. The first skin stands for an unknown one.
  Skin& InstantiateSkin(int index) const;
  /// The first skin is everybody's.
  std::vector<bool> unlocked;

 protected:
  void Awake() override;

 private:
  std::vector<std::string> _skins;  // templates in content/skins
};

}  // namespace quillmoor
