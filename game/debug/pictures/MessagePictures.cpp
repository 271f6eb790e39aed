#include "game/core/localization/Localization.h"
#include "game/core/notifications/PermissionRequestPanel.h"
#include "game/debug/pictures/ScreenshotTool.h"
#include "game/shop/messages/MessagingManager.h"
#include "game/shop/messages/MessagingPopup.h"
#include "server/Messages.pb.h"

namespace quillmoor {

namespace api = oakmere::api;

namespace {

void AddButton(api::PopupContent& content, const char* style, const char* label) {
  api::PopupButton& button = *content.add_buttons();
  button.set_style(style);
  button.set_label(label);
  button.add_actions()->set_type(api::PopupActionClose);
}

void Show(ScreenshotTool& tool, const api::PopupConfig& config) {
  tool.StartPlayer();
  tool.OpenMenu(27);
  PopupParameters parameters;
  parameters.Set(MessagingManager::POPUP_PARAM_INSTANCE_ID, "picture")
      .Set(MessagingManager::POPUP_PARAM_CONFIG, std::make_shared<const api::PopupConfig>(config))
      .Set(MessagingManager::POPUP_PARAM_STYLE, config.content().style());
  MessagingPopup::Instantiate(parameters);
  tool.Wait(1.5f);
}

void ShowGift(ScreenshotTool& tool) {
  api::PopupConfig config;
  api::PopupContent& content = *config.mutable_content();
  content.set_style("general");
  content.set_title("Thank you!");
  content.set_sender("The Quillmoor team");
  content.set_sendercolor("#7A3CC8");
  content.set_content("A million players build with us. This is for you.");
  (*content.mutable_rewards())["Coin"] = 100;
  (*content.mutable_rewards())["Magnet"] = 2;
  AddButton(content, "primary", "RewardPanel.Claim");
  Show(tool, config);
}

void ShowNews(ScreenshotTool& tool) {
  api::PopupConfig config;
  api::PopupContent& content = *config.mutable_content();
  content.set_style("general");
  content.set_title("New islands");
  content.set_image("party");
  content.set_content("Three new islands wait beyond the clouds. Who will be the first to build them?");
  AddButton(content, "primary", "Popup.Ok");
  AddButton(content, "secondary", "Tell me more");
  Show(tool, config);
}

void AskForUpdate(ScreenshotTool& tool) {
  api::PopupConfig config;
  api::PopupContent& content = *config.mutable_content();
  content.set_style("alert");
  content.set_title("Time to update");
  content.set_image("update");
  content.set_content("A newer Quillmoor is there. Take it, and your island comes along.");
  content.set_hideclosebutton(true);
  AddButton(content, "primary", "Update");
  Show(tool, config);
}

void AskForNotifications(ScreenshotTool& tool) {
  tool.StartPlayer();
  tool.OpenMenu(27);
  PermissionRequestPanel::Show(Localization::GetTranslation("Notifications.Lives.Context"));
  tool.Wait(1.5f);
}

const ScreenshotTool::Pictures kPictures({{"message-gift", ShowGift},
                                          {"message-notifications", AskForNotifications},
                                          {"message-news", ShowNews},
                                          {"message-update", AskForUpdate}});

}  // namespace

}  // namespace quillmoor
