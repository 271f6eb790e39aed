#pragma once

#include <optional>
#include <string>

#include "server/Database.h"

namespace server {

/// Who the players are, and which of them sends a call. A player is known by devices, and by identities that
/// the phone's sign-in providers vouch for.
class Accounts {
 public:
  struct Session {
    std::string userId, token;
    bool isCreated = false;
  };
  struct Identity {
    /// As "google".
    std::string provider;
    std::string id;
  };

  explicit Accounts(Database& database);

  /// The account of this device, made at its first call.
  Session StartWithDevice(const std::string& deviceId);
  /// None when the identity is linked to no account.
  std::optional<Session> StartWithIdentity(const Identity& identity);
  /// Empty for a token that nobody was given.
  std::string UserOf(const std::string& token);

  /// False, and nothing changes, when the identity belongs to another account.
  bool Link(const std::string& user, const Identity& identity);
  void Unlink(const std::string& user, const std::string& provider);
  /// The devices and identities of one account open the other one from now on. Its data stays, but nobody
  /// plays on with it.
  void Replace(const std::string& replaced, const std::string& kept);
  /// The session's account has been replaced.
  bool IsReplaced(const std::string& token);

 private:
  Session Start(const std::string& user);
  Database& _database;
};

}  // namespace server
