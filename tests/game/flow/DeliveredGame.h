#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/Random.h"
#include "engine/ui/Button.h"
#include "services/publisher/LocalAds.h"
#include "services/publisher/LocalStore.h"
#include "tests/game/flow/RoadGame.h"

namespace quillmoor {

/// The game with all that its publisher has switched on. Its player taps on whatever can be tapped.
class DeliveredGame : public RoadGame {
 protected:
  explicit DeliveredGame(int seed);
  void StartServices() override;

  static bool IsPlaying();
  /// A finger on anything, most of the time on what leads on.
  void TapSomething();
  /// Closes what stands before the menu, until it has nothing more to say.
  void CloseWindows();
  /// On whatever leads back. After a while on anything that costs nothing, because lessons want to be
  /// followed and the wheel wants to be turned.
  void TapAway();
  /// What a walk notes between its taps.
  virtual void Look() {}
  /// The player has come on to this level, and knows all that there was on the way.
  void ReturnTo(int level);
  /// For a failed test: what could be tapped.
  std::string WhereAmI();

  engine::SeededRandom random;
  std::shared_ptr<services::LocalStore> store;
  std::shared_ptr<services::LocalAds> ads;

  /// What a finger reaches, and where.
  using ButtonList = std::vector<std::pair<engine::Ref<engine::Button>, engine::Vector2>>;
  ButtonList Buttons();
  /// Without any, somewhere: many messages go with a tap anywhere.
  void TapOneOf(const ButtonList& buttons);

 private:
  bool IsPlayReachable();

  std::string _last;
  int _idle = 0;
};

}  // namespace quillmoor
