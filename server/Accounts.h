#pragma once

#include <string>

#include "server/Database.h"

namespace server {

/// Who the players are, and which of them sends a call.
class Accounts {
 public:
  struct Session {
    std::string userId, token;
    bool isCreated = false;
  };

  explicit Accounts(Database& database);

  /// The account of this device, made at its first call.
  Session Start(const std::string& deviceId);
  /// Empty for a token that nobody was given.
  std::string UserOf(const std::string& token);

 private:
  Database& _database;
};

}  // namespace server
