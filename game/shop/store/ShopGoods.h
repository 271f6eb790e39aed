#pragma once

#include <vector>

#include "engine/Scene.h"
#include "game/data/rewards/Reward.h"
#include "game/data/rewards/ShopBundle.h"

namespace quillmoor {

class RewardPreview;

/// Tiles with what is for sale together. When it is bought, the goods fly from here to where the player keeps
/// them.
class ShopGoods : public engine::Component {
  WIRED
 public:
  /// Tiles and rows that are not needed hide.
  void Show(const ShopBundle& bundle);
  /// For the tile with this kind of goods, from now on.
  void SetPicture(RewardType::Resource resource, const std::string& picture);
  /// One tile after another.
  void PopUp() const;
  /// Only a picture: the goods are the player's already.
  void Fly();
  /// As it is sold, even when the player can't use it yet.
  static Reward RewardOf(const SerializableReward& good);

 private:
  using Tile = engine::Ref<RewardPreview>;
  std::vector<Tile> Tiles() const;
  std::vector<engine::Ref<engine::SceneObject>> Places() const;
  void HideEmptyRows() const;
  engine::Task<> FlyOneByOne();
  static void Fill(Tile tile, const SerializableReward& good);

  Tile coins;                    // they are counted without an "x"
  Tile lives{engine::Optional};  // where endless lives have a place of their own
  std::vector<Tile> goods;
  // What lasts, where it has a place of its own.
  engine::Ref<engine::SceneObject> noAds{engine::Optional}, pass{engine::Optional};
};

}  // namespace quillmoor
