#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

class PopupParameters;

/// A season of the pass is over: the player hears of it, and gets whatever was earned and not claimed.
class SeasonResult : public MenuStep {
  WIRED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;

 private:
  // One after another; all of it is paid.
  void ShowEnd(const PopupParameters& turn);
  void ShowBonusCoins(const PopupParameters& turn);
  void ShowRewards(const PopupParameters& turn);
  void ShowHat(const PopupParameters& turn);

  int _priority = 10;
};

}  // namespace quillmoor
