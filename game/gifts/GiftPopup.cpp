#include "game/gifts/GiftPopup.h"

#include "game/core/localization/Localization.h"
#include "game/data/BaseDataStorage.h"
#include "game/gifts/GiftSlots.h"

namespace quillmoor {

using namespace engine;

COMPONENT(GiftPopup, GenericPopup, placementType, _well)

PopupParameters GiftPopup::CreateParameters(const std::string& header, const std::string& message,
                                            Action<> action, Rewards rewards) {
  PopupParameters parameters;
  parameters.Set(PARAM_HEADER, header)
      .Set(PARAM_MESSAGE, message)
      .Set(PARAM_ACTION, std::move(action))
      .Set(PARAM_REWARDS, std::make_shared<const Rewards>(std::move(rewards)));
  return parameters;
}

void GiftPopup::Show(const PopupParameters& parameters) {
  std::string header, message;
  Action<> action;
  std::shared_ptr<const Rewards> given;
  GetParam(header, parameters, PARAM_HEADER);
  GetParam(message, parameters, PARAM_MESSAGE);
  GetParam(action, parameters, PARAM_ACTION);
  GetParam(given, parameters, PARAM_REWARDS);
  GetParam(_onClose, parameters, PARAM_ON_CLOSE);
  LoadGift(header, message, std::move(action), given ? *given : Rewards());
}

void GiftPopup::LoadGift(const std::string& header, const std::string& message, Rewards newRewards) {
  LoadGift(header, message, Action<>(), std::move(newRewards));
}

void GiftPopup::LoadGift(const std::string& header, const std::string& message, Action<> onFinished,
                         Rewards newRewards) {
  if (Localization::KeyExist(header)) _header = header;
  LoadGift(message, std::move(onFinished), std::move(newRewards));
}

void GiftPopup::LoadGift(const std::string& message, Rewards newRewards) {
  LoadGift(message, Action<>(), std::move(newRewards));
}

void GiftPopup::LoadGift(const std::string& message, Action<> onFinished, Rewards newRewards) {
  _rewards = std::move(newRewards);
  LoadGift(message, std::move(onFinished));
}

void GiftPopup::LoadGift(const std::string& message, Action<> onFinished) {
  _onClaimFinished = std::move(onFinished);
  const std::string key = message.empty() ? "Gifting.Message" : message;
  Show(Localization::GetTranslation(_header),
       Localization::KeyExist(key) ? Localization::GetTranslation(key) : message,
       {*this, &GiftPopup::OnClaim});
  if (_rewards.empty()) Log::Error("No rewards set for the gift");
  _well->Show(_rewards);
}

void GiftPopup::OnClaim() {
  if (_rewards.empty()) return;
  const Rewards claimed = std::exchange(_rewards, {});
  Grant(claimed);
  BaseDataStorage::WriteQueuedAtOnce();
  _well->Launch();
  _onClose = GiftSlots::AfterWheels(std::move(_onClose));
}

void GiftPopup::Grant(const Rewards& claimed) {
  for (const Reward& reward : claimed) {
    GiftSlots::Grant(reward, placementType);
    _onClaimFinished();
  }
}

}  // namespace quillmoor
