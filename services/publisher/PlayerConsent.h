#pragma once

#include "engine/Scene.h"
#include "engine/files/Preferences.h"

namespace services {

/// Asks the player what may be collected, and later for a rating of the game.
class PlayerConsent : public engine::Living {
 public:
  explicit PlayerConsent(engine::Preferences& preferences) : _preferences(preferences) {}

  /// Where the law wants an answer that was not given yet.
  bool MustAsk() const { return !_preferences.Has(kKey); }
  bool MayTrack() const { return _preferences.GetInt(kKey) == 1; }
  /// Opens the screen, also when the player has answered before.
  engine::Task<bool> Ask();
  /// The phone shows its own small window, or nothing: it decides how often.
  virtual engine::Task<> AskForRating();

 private:
  static constexpr const char* kKey = "consent.tracking";
  engine::Preferences& _preferences;
};

}  // namespace services
