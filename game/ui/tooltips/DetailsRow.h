#pragma once

#include "engine/Scene.h"
#include "game/data/rewards/Reward.h"

namespace engine {
class Label;
class PictureView;
}  // namespace engine

namespace quillmoor {

class TMPStack;

/// One item of a reward, with its icon, name and amount, each of which may be missing.
class DetailsRow : public engine::Component {
  REFLECTED
 public:
  void SetDetails(const ItemDetails& details);
  void SetIcon(const std::string& icon);
  void SetName(const std::string& name);
  void SetAmount(const std::string& amount);

 private:
  engine::Ref<engine::Label> _lblName{engine::Optional}, _lblAmount{engine::Optional};
  engine::Ref<TMPStack> _tsName{engine::Optional}, _tsAmount{engine::Optional};
  engine::Ref<engine::PictureView> _icon{engine::Optional};
};

}  // namespace quillmoor
