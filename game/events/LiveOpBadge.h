#pragma once

#include <string>

#include "game/ui/widgets/WidgetControllerUser.h"

namespace quillmoor {

class LiveOp;

/// A timed event's place on the menu. It opens the event; before the player's level is high enough, it stands
/// there in grey.
class LiveOpBadge : public WidgetControllerUser {
  WIRED
 public:
  engine::Ref<LiveOp> liveOp() const;
  void Click();
  /// Tokens of the last level fly in.
  engine::Task<> Collect();
  /// The player sees it, and not only as something that is still to come.
  bool IsVisible();
  // What an event writes on it.
  /// `chapter` from 1; 0 without.
  void ShowPlace(int chapter, int place, bool isMedal = true);
  /// It waits for the player.
  void ShowStart();

  bool IsAvailableForForeShadowing() override;
  void SetForeShadowing(bool isForeShadowing) override;
  int GetForeShadowingMinLevel() override;
  Status GetStatus() override;
  void DrawWidget() override;
  void EnableWidget(bool isActive) override;

 private:
  std::string _event;  // its save id
  engine::Vector3 _tokenFrom{150, 0, 0};
  std::string _tokenSound = "sounds/star";
};

}  // namespace quillmoor
