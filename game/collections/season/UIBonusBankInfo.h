#pragma once

#include "game/ui/Popup.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// Explains how keys become coins in the bonus bank.
class UIBonusBankInfo : public Popup {
  REFLECTED
 protected:
  void OnEnable() override;

 private:
  engine::Ref<engine::Label> _lblKeysToCoins, _keysPerTier, _coinsPerTier;
};

}  // namespace quillmoor
