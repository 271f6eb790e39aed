#pragma once

#include <vector>

#include "engine/Scene.h"
#include "game/core/PlacementType.h"
#include "game/data/rewards/Reward.h"

namespace quillmoor {

class CollectSlots;
class CollectUI;

/// Rewards on their places in a window, until they fly to their counters.
class GiftWell : public engine::Component {
  WIRED
 public:
  /// More of them than there are places show in part.
  void Show(std::vector<Reward> rewards);
  /// Only a picture: whoever calls has paid.
  void Launch();

  /// Pays a reward that somebody has sent. A wheel draws its prize at once. Whoever calls this saves.
  static void Pay(const Reward& reward, PlacementType placement);
  /// What runs when the window has closed: the wheels that were paid turn before the player, then comes
  /// `next`.
  static engine::Action<> AfterWheels(engine::Action<> next);

 protected:
  /// What nobody has taken goes with the window.
  void OnDestroy() override;

 private:
  using Icon = engine::Ref<CollectUI>;
  static void Launch(Icon icon, const Reward& reward);

  std::vector<engine::Ref<CollectSlots>> _places;  // for one reward, for two, and so on
  std::vector<Reward> _rewards;
  std::vector<Icon> _icons;  // one for each reward; none where there is no place
  std::vector<engine::Ref<engine::SceneObject>> _containers;  // they open later, and do not fly
};

}  // namespace quillmoor
