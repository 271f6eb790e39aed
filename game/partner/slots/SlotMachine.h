#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/partner/LastSeenProgression.h"
#include "game/partner/look/SlotSymbolSet.h"
#include "game/ui/View.h"

namespace engine {
class Button;
class ClipPlayer;
class Label;
}  // namespace engine
namespace oakmere::api {
class CollabEventPartnership;
}

namespace quillmoor {

class ButtonUI;
class PartnerEventRemoteData;
class PlayerCardSlotMachine;
class SlotCabinet;
class SlotMultiplierSelectorUI;
class SlotRewardBar;
class SlotRewardCollectVFX;

/// Where the player spends the partner event's tokens for one partnership. Three pictures bring points for
/// the house that both friends build; three tokens bring tokens.
///
/// What a spin costs and brings is booked before the reels turn; all that follows only shows it. So the
/// screen may be closed, opened anew or killed at any moment.
class SlotMachine : public View {
  WIRED
 public:
  using Partnership = std::shared_ptr<oakmere::api::CollabEventPartnership>;
  using View::Hide;
  using View::Show;

  /// Before each opening. After the first one it only takes the pictures: the next event may look different.
  void Initialise(SlotSymbolSet newSet, engine::Action<> onTokenShopClick);
  /// Opens a partnership: plays first what has happened since the player last saw it. Whoever hears `onSpin`,
  /// with the partnership's id, or `onOfflineReward`, with the score as well, claims and shows the rewards
  /// and then calls `WaitForRewardCollection`.
  void Setup(Partnership partnership, const LastSeenProgression& lastSeenProgression,
             engine::Action<std::string> onSpin, engine::Action<> onClose,
             engine::Action<std::string, int> onOfflineReward);
  /// The page that explains the pictures.
  void SetTutorialPopup(engine::Ref<View> popup) { _tutorialPopup = popup; }

  void Show(bool isInstant) override;
  void Hide() override;
  /// The server has told more of the partnership.
  void UpdateData(const PartnerEventRemoteData& newData);
  /// The rewards of a spin, or of what was reached before, have been shown; the player may go on.
  void WaitForRewardCollection() { _isWaitingForRewardCollected = true; }
  void TriggerCloseButton();
  int GetSpinCost() const { return _currentMultiplier; }
  /// Beside the count of tokens, which fly there.
  engine::Ref<engine::SceneObject> TokenIcon() const;

  // The buttons. They do nothing while the machine is busy.
  void OnSpinClick();
  void OnMultiplierButton();
  void OnPlusButton();
  void OnInfoButton();
  void OnCloseButton();

 protected:
  void OnEnable() override;
  void Update() override;
  void OnDisable() override;

 private:
  /// What one spin costs and brings.
  struct Spin {
    std::vector<ESlotSymbol> symbols;
    int multiplier, score;
    bool isTriplet, isFreeTokens;
    int previousScore;  // of the player, before it
  };

  // The opening.
  engine::Task<> Open(LastSeenProgression seen);
  engine::Task<> ShowNews();
  engine::Task<bool> CheckPendingRewards(LastSeenProgression seen);
  engine::Task<> CollectOffline(int score);
  void PlayPartnerAnimation();
  engine::Task<> ShowLater(bool isInstant);
  engine::Task<> HideLater();
  engine::Task<> CloseWhenIdle();
  void OnEventEnd() { CloseWhenIdle().Forget(); }
  void PlayShowAnimation();

  // A spin.
  Spin Draw() const;
  engine::Task<> Book(const Spin& spin);
  engine::Task<> SpinAsync();
  engine::Task<> ShowRewards(Spin spin);
  engine::Task<> Fly(const Spin& spin);

  // The multiplier.
  int NextMultiplier(int multiplier, bool isGoForward) const;
  void SetMultiplier(bool isGoForward, bool isAnimate);

  /// As the manager holds it now: each answer of the server brings new ones.
  Partnership Current() const;
  const std::string& PartnershipId() const;
  int TotalProgress() const;
  void UpdateUI();
  void CheckButtons();

  float _showDelay = 0, _hideDelay = 0;
  engine::Ref<PlayerCardSlotMachine> _player, _partner;
  engine::Ref<engine::Label> _tokenCounterText, _multiplierText, _spinCostText, _paidText;
  engine::Ref<engine::ClipPlayer> _paid;  // the price that flies off the tokens
  engine::Ref<engine::Button> _multiplierButton, _spinButton, _closeButton;
  engine::Ref<ButtonUI> _plusButton;
  engine::Ref<SlotMultiplierSelectorUI> _multiplierSelector;
  engine::Ref<SlotRewardBar> _rewardBar;
  engine::Ref<SlotCabinet> _cabinet;
  engine::Ref<engine::SceneObject> _topTween, _bottomTween, _playerWheatTween;
  engine::Ref<SlotRewardCollectVFX> _reelVfx;
  std::vector<engine::Ref<engine::SceneObject>> _slotVFX;  // by symbol

  engine::Ref<View> _tutorialPopup;
  Partnership _currentPartnership;
  SlotSymbolSet _currentSet;
  std::vector<int> _multipliers;
  int _currentMultiplier = 1;
  bool _isReelInit = false;
  bool _isBusy = false;
  bool _isSpinning = false;                   // what it brings is booked, but not shown yet
  bool _isWaitingForRewardCollected = false;  // set by whoever has shown the rewards
  engine::Action<std::string> _onSpinEnd;
  engine::Action<> _onTokenShopClick, _onCloseClick;
  engine::Action<std::string, int> _onOfflineReward;
  engine::CancelSource _sequence{*this};  // the opening, or a spin
  engine::CancelSource _appearing{*this};
  engine::MotionHandle _arriving;
};

}  // namespace quillmoor
