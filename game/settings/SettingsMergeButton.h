#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// What the player sees of an account that could be kept.
struct AccountPreview {
  int coins = 0;
  int levelNum = 0;  // counted from 0

  bool operator==(const AccountPreview&) const = default;
};

/// One of the accounts between which the player chooses.
class SettingsMergeButton : public engine::Component {
  WIRED
 public:
  void Setup(const AccountPreview& preview);

 private:
  engine::Ref<engine::Label> _levelText, _coinsText;
};

}  // namespace quillmoor
