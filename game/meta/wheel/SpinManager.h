#pragma once

#include <deque>

#include "engine/Scene.h"
#include "game/data/rewards/SpinnerDefinition.h"
#include "game/ui/panels/Panel.h"

namespace engine {
class Group;
class Label;
}  // namespace engine

namespace quillmoor {

class Spinner;
class WheelFriends;
class WheelWins;

/// The screen of the winners wheel. Spins wait in a row; each shows on the usual wheel or on the super wheel,
/// and its prize rests before the player until a tap takes it. A spin that is for sale can be declined.
class SpinManager : public Panel {
  WIRED
 public:
  /// A wheel that cannot be shown is replaced by the one that gifts hold.
  void QueueSpin(SpinnerDefinition spin);
  /// The same for a spin that nobody would offer again if the game ended now: its prize is drawn and paid at
  /// once. Whoever calls this saves it, together with what has brought the spin.
  void QueuePaid(SpinnerDefinition spin);
  /// Opens with the first of them.
  void Show() override;
  /// Only an offer that was not taken makes room for the next spin; any other one has its turn first.
  void ShowNextSpin();
  bool hasPendingSpins() const { return _pendingSpin || !queuedSpins.empty(); }
  /// Pays what waits, for a tool that sees no wheels.
  void DrawUnseen();

  // What the player presses.
  void Spin();
  void DeclineSpin();

  void OnSpinFinish(const Reward& givenReward);
  /// The player has taken the prize.
  engine::Event<const Reward&> onSpinFinish;
  /// The last spin is over.
  engine::Event<> onSpinsExhausted;

  // For the wheels.
  using Part = engine::Ref<engine::SceneObject>;
  Part btnSpinActive() const { return _btnSpinActive; }
  void PopUpButton(float delay);
  void HideButton();
  /// The prize grows out of the wheel, and flies to its counter when the player has seen enough of it.
  engine::Task<> ShowPrize(Reward prize, engine::Vector3 from);
  engine::Ref<WheelFriends> Friends() const { return _friends; }
  bool useSounds = true;

 private:
  void ShowSpin(const SpinnerDefinition& spin);
  void ShowButtons(const SpinnerDefinition& spin);
  void ShowWheel(engine::Ref<Spinner> next);

  std::deque<SpinnerDefinition> queuedSpins;
  bool _pendingSpin = false, _isOffer = false;
  engine::Ref<engine::Label> lblTitle, lblDesc;
  engine::Ref<Spinner> spinnerBasic, spinnerSuper;
  engine::Ref<Spinner> spinnerActive{engine::Optional}, spinnerLast{engine::Optional};
  Part btnSpinFree, btnSpinIAP, _btnSpinActive{engine::Optional};
  engine::Ref<engine::Group> btnNoThanks;
  engine::Ref<WheelWins> _wins;
  engine::Ref<WheelFriends> _friends;
  Part _prizeLight, _prizePlace;
  float _prizeScale = 2.8f;
};

}  // namespace quillmoor
