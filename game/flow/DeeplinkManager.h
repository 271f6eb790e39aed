#pragma once

#include <string>

#include "game/core/SingletonBehaviour.h"

namespace quillmoor {

/// Leads the player to where a link from outside points: to the season pass or to an event. Such a link reads
/// "quillmoor://app/MainMenu?seasonpass", or has an event's save id at its end. It only chooses among what
/// the menu could show anyway.
class DeeplinkManager : public SingletonBehaviour<DeeplinkManager> {
  WIRED
 public:
  static constexpr const char* DeeplinkOpenedEventID = "deeplink_opened";
  static constexpr const char* DeeplinkTriggeredEventID = "deeplink_triggered";

  /// The link is known; the player has seen what it names.
  engine::Event<const std::string&> OnDeeplinkOpened, OnDeeplinkTriggered;

  /// The latest one; empty when there is none. The same holds for its parts.
  std::string Deeplink() const;
  /// Where it acts.
  std::string DeeplinkScene() const;
  std::string DeeplinkParameter() const;
  /// The save id of the event that it names, as the event itself writes it.
  std::string DeeplinkLiveOpParameter() const;
  bool HasDeeplink() const { return !Deeplink().empty(); }
  bool HasParameter() const { return !DeeplinkParameter().empty(); }

  /// It belongs into the scene that is open.
  bool CanDeeplink() const;
  /// Shows what it names, once for each link. The callback runs when that is closed, or at once when there is
  /// nothing to show.
  engine::Task<> MainMenuDeeplink(engine::Action<> onClose);

 protected:
  void Awake() override;

 private:
  void OnDeeplinkActivated(const std::string& link);
  void OnZephroReady();
  void DeeplinkOpenedAnalytics();
  void DeeplinkTriggeredAnalytics();
  void Report(const char* event) const;
  engine::Task<> TriggerMainMenuDeeplink(engine::Action<> onClose);

  // To try a link out without opening it.
  bool useDebugDeeplink = false;
  std::string debugDeeplink;

  std::string _deeplink;  // one that came while the game runs
  bool _deeplinkOpened = false, _deeplinkTriggered = false;
};

}  // namespace quillmoor
