#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/data/rewards/Reward.h"
#include "game/partner/look/SlotSymbolSet.h"

namespace quillmoor {

class RewardType;

/// The house that stands for one partnership: a template with a `PartnerEventProgressElement`.
struct ProgressElementData {
  std::string elementTemplate;
  /// Tells one house from another.
  const std::string& dataId() const { return elementTemplate; }
};

/// What the game itself pays in the event.
struct PartnerEventRewards {
  /// By the target's place, where partnerships have no rewards of their own.
  std::vector<Reward> partnershipRewards;
  /// Containers. The first one comes with the hat, the other one to those who own the hat already.
  std::shared_ptr<const RewardType> finalPrize, fallbackPrize;
};

/// One look of the partner event, as a designer wrote it: a file in `content/partner/looks` with the label
/// "coopevent". The server chooses one. Pictures and templates by their addresses.
struct PartnerEvent {
  static std::vector<std::shared_ptr<const PartnerEvent>> LoadAll();

  std::string event_id;
  std::string displayName;
  std::string token;
  /// Stands for several rewards at once.
  std::string bundleSprite;
  SlotSymbolSet set;
  PartnerEventRewards rewards;
  std::shared_ptr<const RewardType> hatReward;
  /// By the partnership's place.
  std::vector<ProgressElementData> progressElementData;
  std::string introductionPopupIllustration, completedPopupIllustration;
  /// The worlds behind the main popup and behind the slot machine.
  std::string mainViewTemplate, slotViewTemplate;
  std::string widgetTemplate;
};

}  // namespace quillmoor
