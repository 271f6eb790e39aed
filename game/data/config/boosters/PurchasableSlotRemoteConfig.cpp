#include "game/data/config/boosters/PurchasableSlotRemoteConfig.h"

#include "engine/Format.h"
#include "game/data/PlayerProfile.h"

namespace quillmoor {

bool PurchasableSlotRemoteConfig::IsEnabled() const {
  return isEnabled && PlayerProfile::Instance().levelData().levelNum + 1 >= minLevel;
}

std::string PurchasableSlotRemoteConfig::ToString() const {
  const auto text = [](bool isOn) { return isOn ? "True" : "False"; };
  return engine::Format(
      "isEnabled: {0}\nslotPrice: {1}\nrvForNonPayers: {2}\nrvForPayers: {3}\nrvCoinBalance: {4}\n"
      "levelRetryForRv: {5}\ncooldownTimeForRv: {6}\ncooldownLevelForRv: {7}",
      text(isEnabled), slotPrice, text(rvForNonPayers), text(rvForPayers), rvCoinBalance, levelRetryForRv,
      cooldownTimeForRv, cooldownLevelForRv);
}

}  // namespace quillmoor
