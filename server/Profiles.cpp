#include "server/Profiles.h"

#include "server/Database.h"

namespace server {

using oakmere::api::PlayerData;
using oakmere::api::UpdatePlayerProfileReq;

Profiles::Profiles(Database& database) : _database(database) {
  _database.Run(
      "CREATE TABLE IF NOT EXISTS profiles (user TEXT PRIMARY KEY, name TEXT NOT NULL DEFAULT '', "
      "avatar TEXT NOT NULL DEFAULT '', country TEXT NOT NULL DEFAULT '')");
}

PlayerData Profiles::Read(const std::string& user) {
  PlayerData data;
  data.set_user_id(user);
  const auto profile = _database.Run("SELECT name, avatar, country FROM profiles WHERE user = ?", {user});
  if (!profile.empty()) {
    data.set_display_name(profile[0][0]);
    data.set_avatar_id(profile[0][1]);
    data.set_country_code(profile[0][2]);
  }
  if (!data.avatar_id().empty()) return data;
  const auto avatar = _database.Run(
      "SELECT json_extract(value, '$.selectedSkin') || '|' || json_extract(value, '$.selectedAccessory') "
      "FROM objects WHERE user = ? AND collection = 'PlayerData' AND key = 'AppearanceData' AND "
      "json_valid(value)",
      {user});
  if (!avatar.empty() && avatar[0][0] != "|") data.set_avatar_id(avatar[0][0]);
  return data;
}

void Profiles::Update(const std::string& user, const UpdatePlayerProfileReq& request) {
  Database::Transaction transaction(_database);
  _database.Run("INSERT OR IGNORE INTO profiles (user) VALUES (?)", {user});
  const auto set = [&](const char* statement, const std::string& value) {
    _database.Run(statement, {value, user});
  };
  if (request.has_display_name())
    set("UPDATE profiles SET name = ? WHERE user = ?", request.display_name().value());
  if (request.has_avatar_id())
    set("UPDATE profiles SET avatar = ? WHERE user = ?", request.avatar_id().value());
  if (request.has_country_code())
    set("UPDATE profiles SET country = ? WHERE user = ?", request.country_code().value());
  transaction.Commit();
}

}  // namespace server
