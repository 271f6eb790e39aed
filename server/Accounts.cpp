#include "server/Accounts.h"

#include <array>
#include <random>

namespace server {

namespace {

/// 128 bits that nobody can guess.
std::string NewSecret() {
  std::random_device chance;
  std::string text;
  for (int i = 0; i < 4; ++i) {
    std::array<char, 9> part{};
    std::snprintf(part.data(), part.size(), "%08x", chance());
    text += part.data();
  }
  return text;
}

}  // namespace

Accounts::Accounts(Database& database) : _database(database) {
  _database.Run("CREATE TABLE IF NOT EXISTS accounts (device TEXT PRIMARY KEY, user TEXT NOT NULL)");
  _database.Run("CREATE TABLE IF NOT EXISTS sessions (token TEXT PRIMARY KEY, user TEXT NOT NULL)");
}

Accounts::Session Accounts::Start(const std::string& deviceId) {
  Database::Transaction transaction(_database);
  _database.Run("INSERT OR IGNORE INTO accounts VALUES (?, ?)", {deviceId, NewSecret()});
  Session session;
  session.userId = _database.Run("SELECT user FROM accounts WHERE device = ?", {deviceId}).at(0).at(0);
  session.isCreated = _database.Run("SELECT 1 FROM objects WHERE user = ? LIMIT 1", {session.userId}).empty();
  session.token = NewSecret();
  _database.Run("INSERT INTO sessions VALUES (?, ?)", {session.token, session.userId});
  // The player's other devices keep theirs.
  _database.Run(
      "DELETE FROM sessions WHERE user = ?1 AND rowid NOT IN "
      "(SELECT rowid FROM sessions WHERE user = ?1 ORDER BY rowid DESC LIMIT 20)",
      {session.userId});
  transaction.Commit();
  return session;
}

std::string Accounts::UserOf(const std::string& token) {
  const auto found = _database.Run("SELECT user FROM sessions WHERE token = ?", {token});
  return found.empty() ? "" : found[0][0];
}

}  // namespace server
