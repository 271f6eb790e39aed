#pragma once

#include <string>
#include <vector>

#include "engine/Scene.h"

namespace quillmoor {

class OfferInsertSliderController;
class OfferRequester;
class TimedEOLfferReminder;
class UISeasonPassReminderBanner;

/// What a lost level offers for money, below the question whether to go on.
class LostOffers : public engine::Component {
  WIRED
 public:
  /// Chooses anew what the player sees; nothing at all, maybe. It costs so many coins to go on.
  void Show(int continueCost);
  /// The names of what shows now, for the reports.
  const std::vector<std::string>& shownOffers() const { return _shownOffers; }

 protected:
  void Awake() override;

 private:
  using View = engine::Ref<engine::SceneObject>;

  // Which offer of the kit may come.
  void HandleEGPOffer();
  static bool IsHelpDue();
  static bool IsThirdLossInARow();

  void TryShowOffer(int continueCost);
  void MakeRoom();
  void AddTimedOffer(int continueCost);
  void AddHardOffer();
  void AddSeasonPass();
  void OnPurchaseHardOfferComplete(bool isComplete);
  void OnOfferPurchaseComplete(View offer, bool isComplete);
  void OnPurchaseStart();
  engine::Task<> ComeIn();

  engine::Ref<OfferRequester> offerRequester;
  engine::Ref<TimedEOLfferReminder> _timedEoLReminder;
  engine::Ref<UISeasonPassReminderBanner> _seasonPassReminderBanner;
  engine::Ref<OfferInsertSliderController> _offerInsertSliderController;
  View _offerContainer, _window, _friend;
  float _windowRise = 106;  // makes room for them
  float _delay = 0.95f;     // until the window stands, and a moment more
  std::vector<View> _views;
  std::vector<std::string> _shownOffers;
  bool _remoteEgpOffered = false;
  engine::CancelSource _coming{*this};
};

}  // namespace quillmoor
