#pragma once

#include <string>
#include <vector>

#include "game/core/NullableSingletonBehaviour.h"
#include "game/menu/tutorials/TutorialItem.h"

namespace engine {
class Canvas;
}

namespace quillmoor {

class TutorialOverlay;

/// Leads the player through the features of the menu, lesson by lesson: it knows whose time has come, which
/// step is next, and what the player has done already. A lesson goes on where the player has left it. The
/// static operations may be called in any scene.
class TutorialHandler : public NullableSingletonBehaviour<TutorialHandler> {
  WIRED
 public:
  static constexpr const char* DAILY_BONUS_KEY = "dailyBonus";
  static constexpr const char* SEASON_PASS_KEY = "seasonPass";
  static constexpr const char* MISSIONS_KEY = "missions";
  static constexpr const char* MISSIONS_KEY2 = "missions2";
  static constexpr const char* PARTNER_EVENT_KEY = "partnerEvent";
  static constexpr const char* TREASURE_ISLAND_KEY = "treasureIsland";
  static constexpr const char* COLLECTIONS1_KEY = "collections1";
  static constexpr const char* COLLECTIONS2_KEY = "collections2";

  /// Shows the first lesson whose time has come, or the next step of the running one. Ends when the step
  /// shows. A new lesson never disturbs a running one.
  static engine::Task<> PlayTutorial(bool isNextStep, ETriggerEvent trigger);
  /// Then features hold back their own popups.
  static bool IsTutorialInProgress();
  /// The name of the step that shows, or "NULL".
  static std::string GetCurrentTutorialKey();
  /// The running lesson is over, at once and for good.
  static void ForceTutorialEnd();
  /// The running lesson ends for now: something has come between. It goes on there when its moment comes
  /// again.
  static void PutOff();
  /// The season pass has a lesson today, and needs no popup of its own.
  static bool CanSeasonPassTuto();
  /// The cards are about to introduce themselves, with windows of their own.
  static bool CanCollectionsTuto();
  /// What opens during a lesson stands on this canvas, in front of the dimmed menu. None outside the menu.
  static engine::Ref<engine::Canvas> TutorialCanvas();
  /// Plays a lesson from its first step, whatever the player has reached. For whoever writes one.
  static engine::Task<> Rehearse(std::string key);

  /// Somebody has tapped what has this tag. False when the step waits for something else. When it is forced,
  /// any tap will do.
  bool ContinueTutorial(const std::string& tag, bool isForced);
  /// For buttons in the texts of lessons.
  void OnStepComplete(int step) { SaveProgress(_currentFunnelKey, step); }

 protected:
  bool dontDestroyOnLoad() const override { return false; }
  void Awake() override;

 private:
  struct Plan;
  static const std::vector<Plan>& Plans();
  static const Plan* FindPlan(const std::string& key);

  // Each takes its lesson when it may begin, or go on.
  void PlayDailyBonusTuto(bool isNextStep);
  void PlaySeasonPassTuto(bool isNextStep);
  void PlayMissionsTutorial(bool isNextStep);
  void PlayMissions2Tutorial(bool isNextStep);
  void PlayBakingPartnerTuto(bool isNextStep);
  void PlayTreasureIslandTuto(bool isNextStep);
  void PlayCollections1Tutorial(bool isNextStep);
  void PlayCollections2Tutorial(bool isNextStep);

  engine::Task<> Play(bool isNextStep, ETriggerEvent trigger);
  engine::Task<bool> Comes(engine::Ref<TutorialItem> step);
  void TryPlayTutorial(const Plan& plan, bool isNextStep);
  void SetCurrentFunnel(const std::string& key, bool isNextStep);
  engine::Task<> CoContinueTutorial(bool isForceToEnd);
  void End();
  void SaveProgress(const std::string& key, int step);

  engine::Ref<TutorialOverlay> _overlay;
  engine::Ref<TutorialFunnel> _dailyBonusMainMenuFunnel, _partnerEventFunnel, _seasonPassFunnel,
      _missionsFunnel, _missionsFunnel2, _collections1Funnel, _collections2Funnel, _treasureIslandFunnel;

  engine::Ref<TutorialItem> _currentItem;
  std::string _currentFunnelKey, _rehearsedKey;
  int _currentStep = 0;
  ETriggerEvent _currentTrigger{};
  bool _isContinuing = false;
  float _patience = 1;      // seconds for a screen that comes late
  float _longestShow = 15;  // seconds until what is to be tapped must answer
  engine::CancelSource _playing{*this};
};

}  // namespace quillmoor
