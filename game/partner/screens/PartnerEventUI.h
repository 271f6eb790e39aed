#pragma once

#include "engine/Scene.h"
#include "game/ui/PopupParameters.h"

namespace quillmoor {

class PopupQueue;

/// All screens of the partner event, and the ways between them. What the event is about, the manager knows.
/// Switched off until it is built.
class PartnerEventUI : public engine::Component {
  WIRED
 public:
  /// Finds partners first, or asks what they have done, when the server is in reach.
  void OpenEventPopup() {}
  /// What the event is about; the player takes part from then on. For a queue of popups.
  void ShowPresentationPopup(const PopupParameters& parameters);
  /// Opens the slot machine of the house that has come furthest. For a queue of popups.
  void ShowReminderPopup(const PopupParameters& parameters);
  /// Asks the server whether the event is over for this player. Then it pays what is left and shows it, in
  /// the queue or at once. False when the event goes on.
  engine::Task<bool> TryShowEventEndPopup(engine::Ref<PopupQueue> queue = {});
};

}  // namespace quillmoor
