#pragma once

#include <optional>

#include "game/modes/arena/AllStarArenaSaveData.h"
#include "game/modes/arena/ArenaWorld.h"
#include "game/ui/MenuBadge.h"

namespace engine {
class Group;
}

namespace quillmoor {

class AllStarArenaGrindButton;
class ArenaTickets;
class MoveInOutUI;
class Popup;

/// The all-star arena in the menu. Its widget stands among the others; behind it lies a view of its own, in
/// which the arena takes the island's place.
class AllStarArenaCanvas : public MenuBadge {
  WIRED
 public:
  /// None outside the menu.
  static engine::Ref<AllStarArenaCanvas> Instance() { return engine::FindFirst<AllStarArenaCanvas>(); }

  /// The player has come to the menu: a tournament may begin, or its time may be over.
  void Initialize();
  /// What shows now.
  void CheckButtons();

  // What the last level has brought.
  bool HasSomethingToCollect() const override;
  engine::Task<> Collect() override;

  // What the menu opens by itself. Each tells once when it is closed.
  void ShowGrindingIntroPopup(engine::Action<> onClose);
  engine::Task<> ShowIntroductionPopup(engine::Action<> onClose);
  void ShowEndPopup(engine::Action<> onClose);

  // Buttons.
  void OnWidgetClick();
  void OpenLeaderboard();
  void OnAllStarExitClick();
  void ShowTutorialScreen() { Explain({}); }
  /// A tooltip at the button says when there are too few tickets.
  engine::Task<> PlayAllStarMatch(engine::Ref<engine::SceneObject> button);
  /// The end's screen opens when the tournament is over.
  bool IsCheckEnd();

 private:
  using Part = engine::Ref<engine::SceneObject>;
  void OnStateChange(EArenaState state);
  void OnPlayModeChange(bool isAllStarArenaMode);
  void ShowWorld(bool isShown, bool isInstant);
  void FadeBadges(bool areShown);
  engine::Task<> WatchTime();
  void Explain(engine::Action<> onClose);
  void OnArenaOpened(engine::Action<> onClose);
  engine::Task<> ShowParticles(engine::Action<> onClose);
  Part PlaceOfStars() const;

  Part _play, _lives, _arenaArea, _rankCard, _exit;
  engine::Ref<engine::Group> _badges;
  std::vector<Part> _coveredBadges;
  engine::Ref<ArenaTickets> _tickets;
  engine::Ref<AllStarArenaGrindButton> _widget;
  engine::Ref<MoveInOutUI> _buttonContainerMotion;
  float _badgesRaised = 200;  // above the rank card, which is wider than the button in its place
  std::string _worldTemplate = "arena/world";
  engine::Ref<ArenaWorld> _world{engine::Optional};
  std::optional<ArenaWorld::Sky> _islandSky;  // before the first visit
};

}  // namespace quillmoor
