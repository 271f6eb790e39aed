#pragma once

#include <optional>
#include <string>

#include "engine/Scene.h"

namespace engine {
class Preferences;
}

namespace services {

class OakmereServer;

enum class LinkResult : int32_t { Success = 0, Fail = 1, Cancel = 2, AnotherAccountAlreadyExists = 3 };

/// One account on the game server, and a key to it.
struct OakmereSession {
  std::string userId;
  /// Never log it.
  std::string sessionToken;
};

/// Ties the player's account on the game server to an identity that the phone vouches for, so that the player
/// finds it again on another phone.
class OakmereAuthProvider : public engine::Living {
 public:
  /// The name, that of its class, is where the preferences keep whether the account is linked.
  OakmereAuthProvider(OakmereServer& oakmere, engine::Preferences& preferences, std::string name)
      : _oakmere(oakmere), _preferences(preferences), _name(std::move(name)) {}

  /// Once, when the session starts.
  virtual void Init() = 0;
  /// Ends what that has begun.
  virtual void Dispose() {}
  virtual engine::Task<LinkResult> Link() = 0;
  /// True when it is done.
  virtual engine::Task<bool> Unlink() = 0;
  /// A session of the account to which the identity is linked, whichever that is; none without one.
  virtual engine::Task<std::optional<OakmereSession>> Authenticate() = 0;

  /// As far as this device knows.
  bool IsLinked() const;
  void SetLinked();
  void SetUnlinked();

 protected:
  OakmereServer& Oakmere() const { return *_oakmere; }

 private:
  engine::Ref<OakmereServer> _oakmere;
  engine::Preferences& _preferences;
  std::string _name;
};

}  // namespace services
