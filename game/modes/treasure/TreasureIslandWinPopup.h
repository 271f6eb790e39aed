#pragma once

#include <string>

#include "game/data/rewards/Reward.h"
#include "game/modes/treasure/TreasureCrewView.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// Popup for players who have reached the treasure: its amount is counted down to the player's share, while
/// coins fly to all who have arrived. The share is granted before this popup opens.
class TreasureIslandWinPopup : public TreasureCrewView {
  REFLECTED
 public:
  void Setup(const std::vector<TreasureIslandPlayerData>& opponents, const Reward& share,
             engine::Action<> onContinue);
  /// Only the first tap counts.
  void OnContinueClick();

 private:
  static constexpr int MAX_AVATAR_COUNT = 10, COIN_PARTICLE_COUNT = 15;

  void ShowPrize(int amount);
  engine::Task<> AnimatePrizeAndCollect();
  engine::Task<> CountDownPrize();
  engine::Task<> SpawnCoinsForTarget(size_t avatar);
  void ShowSparks(const std::string& sparks, const engine::SceneObject& place);
  void Bounce(size_t avatar);
  void Leave();

  engine::Ref<engine::Label> _prizeText, _descriptionText;
  engine::Ref<engine::SceneObject> _continueButton, _coinFlyOrigin, _coinPlayerParticleTarget;
  std::vector<engine::Ref<engine::SceneObject>> _coinTargets;  // above the opponents' heads
  std::string _collectUITemplate = "treasure/flying-coin";
  // Particles where the coins start, and where the last one lands.
  std::string _coinEffectParticleStart = "treasure/coins-set-off",
              _coinEffectParticleEnd = "treasure/coins-landed";
  engine::Action<> _onContinue;
  Reward _finalReward;
  size_t _opponentCount = 0;
  bool _isContinueClick = false;
};

}  // namespace quillmoor
