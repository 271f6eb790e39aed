#pragma once

#include <string>

#include "server/Profiles.pb.h"

namespace server {

class Database;

/// What other players see of a player: the name, and the figure as the saved records tell.
class Profiles {
 public:
  explicit Profiles(Database& database);

  /// Without a name for a player who is not known.
  oakmere::api::PlayerData Read(const std::string& user);
  /// Only what the request sets.
  void Update(const std::string& user, const oakmere::api::UpdatePlayerProfileReq& request);

 private:
  Database& _database;
};

}  // namespace server
