#pragma once

#include "game/ui/Popup.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// Popup that explains how keys turn into coins in the bonus bank.
class UIBonusBankInfo : public Popup {
  REFLECTED
 protected:
  void OnEnable() override;

 private:
  engine::Ref<engine::Label> _lblKeysToCoins, _keysPerTier, _coinsPerTier;
};

}  // namespace quillmoor
