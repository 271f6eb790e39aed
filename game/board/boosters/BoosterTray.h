#pragma once

#include <map>
#include <vector>

#include "engine/Scene.h"
#include "game/data/BoosterType.h"

namespace quillmoor {

class BoosterTrayButton;

/// The row of boosters below a running level. It knows which of them can help right now, and what each does
/// to the board.
class BoosterTray : public engine::Component {
  WIRED
 public:
  /// None outside a level.
  static engine::Ref<BoosterTray> Instance();
  /// Something on the board has ended: the buttons show anew who can help. Nothing where there is no bar.
  static void RefreshIfThere();

  /// A press that reached the choice how it is paid.
  engine::Event<BoosterType> onBoosterUsed;
  std::map<BoosterType, engine::Ref<BoosterTrayButton>> boosterDict;

  /// The first stage of a level begins.
  void Initialize();
  void Refresh();
  void OnBoosterClick(BoosterTrayButton& button);
  static engine::Action<> GetUseAction(BoosterType bType);
  /// It would change something on the board.
  static bool CanUseBooster(BoosterType bType);
  /// It has nothing to help with, and will not before the next block is tapped.
  static bool IsIdle(BoosterType type);

  // Pointers to those that can help now. Hiding works on all.
  void SetConstantHighlights(bool show, bool includeShuffle);
  void SetTimedHighlights(bool show, bool includeShuffle);
  void HighlightFreeBoosters();

  /// Introduces a kind that this level unlocks.
  void ShowTutorialBooster(BoosterType t);
  bool HasAnyOnboarding() const;

 protected:
  void Awake() override;
  void OnDestroy() override;

 private:
  template <class F>
  void ForEach(bool includeShuffle, const F& act);

  std::vector<engine::Ref<BoosterTrayButton>> _boosters;
  /// Templates of the introductions.
  std::string undoOnboarding, shuffleOnboarding, extraSpaceOnboarding, extraSpaceOnboardingNoEgp,
      magnetOnboarding;
};

}  // namespace quillmoor
