#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "server/CollabEvent.pb.h"

namespace server {

class Database;

/// A partner event that all players share. Times in seconds since 1970.
struct CollabDates {
  std::string id;
  int64_t starts = 0, ends = 0;
  oakmere::api::CollabEventConfig config;

  bool IsRunning(int64_t now) const { return starts <= now && now < ends; }
};

/// When there are partner events: one a week, announced half a day before, and those that a developer adds.
/// They come one after another.
class CollabCalendar {
 public:
  explicit CollabCalendar(Database& database);

  /// The one that is announced or runs.
  std::optional<CollabDates> Current(int64_t now);
  std::optional<CollabDates> Find(const std::string& id);
  /// Takes the place of what is there now.
  void Add(const CollabDates& event, int64_t now);
  void End(const std::string& id, int64_t now);

 private:
  void AddThisWeek(int64_t now);
  std::optional<CollabDates> Read(const std::string& condition, const std::string& value);
  void Write(const CollabDates& event, int64_t announced);
  Database& _database;
};

}  // namespace server
