#pragma once

#include <string>
#include <vector>

#include "game/data/rewards/Reward.h"
#include "game/ui/Popup.h"

namespace engine {
class Label;
class PictureView;
}  // namespace engine

namespace oakmere::api {
class PopupConfig;
class PopupContent;
}  // namespace oakmere::api

namespace quillmoor {

class GiftWell;

/// One message of the publisher: its text, who sends it, a picture, rewards and buttons.
class MessagingPopup : public Popup {
  WIRED
 public:
  /// What `MessagingManager` has queued. A message that cannot be shown moves the queue on.
  static void Instantiate(const PopupParameters& data);
  /// Under this id the message's rewards stand among the gifts that the player has had.
  static std::string GiftOf(const std::string& instanceId) { return "message/" + instanceId; }

  /// Pays the rewards once and saves them, then lets them fly.
  void Claim();
  /// For its cross.
  void Close();
  using Popup::Hide;
  void Hide() override;

  /// The text itself, or that of the key.
  static std::string ParseString(const std::string& input);

 private:
  using Config = oakmere::api::PopupConfig;
  static engine::Ref<MessagingPopup> Create(const std::string& style);
  void Setup(const std::string& instanceId, const Config& config);
  void SetupBehaviour(const Config& config);
  void ShowSender(const oakmere::api::PopupContent& content);
  void ShowImage(const std::string& image);
  void CreateRewards(const oakmere::api::PopupContent& content);
  void CreateButtons(const Config& config);

  engine::Ref<engine::Label> _title, _message, _senderText;
  engine::Ref<engine::PictureView> _senderBackground{engine::Optional}, _image;
  engine::Ref<engine::SceneObject> _xButton, _senderContainer, _imageContainer, _buttonsContainer;
  engine::Ref<GiftWell> _rewardsContainer;
  std::string _instanceId, _trackingId;
  std::vector<Reward> _rewards;
  bool _forcedClaim = false;  // closing settles it
};

}  // namespace quillmoor
