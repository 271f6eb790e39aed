#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// A row that sells so much of one thing for coins.
class BundleUI : public engine::Component {
  WIRED
 public:
  using OnClick = engine::Action<int, int, BundleUI&>;
  /// The click tells the cost, the reward and the row. It comes once the price can have been read.
  void Init(int cost, int reward, OnClick onClick);
  void Click();

 private:
  engine::Ref<engine::Label> costText, rewardText;
  int _cost = 0, _reward = 0;
  OnClick _onClick;
};

}  // namespace quillmoor
