#pragma once

#include <vector>

#include "game/ui/Popup.h"

namespace engine {
class Label;
}

namespace quillmoor {

class HeartContainer;
class UISeasonPassReminderBanner;
enum class PlacementType : int;

/// The window that shows the player's lives and gives new ones: for nothing once, for coins, or for a video.
class LivesUIController : public Popup {
  WIRED
 public:
  static constexpr const char* FREEDEALKEY = "ClaimedFreeDeal";

  /// Shows the window over the running scene.
  static void OpenWindow();
  void CloseWindow();
  void ShowLifeRV();
  /// Fills the stock.
  void BuyLives();

 protected:
  void Awake() override;

 private:
  void Open();
  engine::Task<> RefreshEverySecond();
  void RefreshVisual();
  void RefreshHearts();
  /// The pass brings room for more lives.
  void RefreshSeasonPassReminder();
  bool CanOfferVideo() const;
  void BuyFreeLives();
  void PayForLives();
  static void PayVideo();
  void OnVideoEnd(bool isWatched);
  static int LivesToFull();

  engine::Ref<engine::SceneObject> _buttonsPanel, _freePrice, _normalPrice, _rvButton;
  std::vector<engine::Ref<engine::Label>> _refillButtonCostTexts;
  engine::Ref<engine::Label> _livesToFullText, _unlimitedLivesTimerText, _titleText;
  engine::Ref<engine::Group> _unlimitedLivesGroup;
  std::vector<engine::Ref<HeartContainer>> _heartContainers;
  engine::Ref<UISeasonPassReminderBanner> _seasonPassReminder;
  bool _claimedFree = false;
  bool _isWatching = false;
};

}  // namespace quillmoor
