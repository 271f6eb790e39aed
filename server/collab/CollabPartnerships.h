#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "server/CollabEvent.pb.h"
#include "server/Profiles.h"
#include "server/collab/CollabCalendar.h"
#include "server/collab/CollabCompanions.h"
#include "server/collab/CollabPresets.h"

namespace server {

/// Who builds with whom in a partner event, and what they have reached. Each player has four places for
/// partners, with ids and claims of their own; two who build together share their scores. Whoever calls this
/// several times for one answer does it within a transaction.
class CollabPartnerships {
 public:
  /// One side of a partnership.
  struct Place {
    std::string id, event, user;
    int number = 0;
    /// The other player's side. Empty for a partner of the server's own, and while nobody is there.
    std::string mate;
    /// The number of the server's own partner, or -1.
    int companion = -1;
    /// Since when the partner is there, or is looked for; in seconds since 1970.
    int64_t since = 0;
    int score = 0, partnerScore = 0;
    /// Only its targets count. They are claimed or not.
    oakmere::api::CollabEventPartnership goals;

    bool IsOpen() const { return mate.empty() && companion < 0; }
    int Total() const { return score + partnerScore; }
    bool IsComplete() const;
  };

  explicit CollabPartnerships(Database& database);

  /// Finds partners at once, except for one place that waits an hour for another player. Does nothing for who
  /// has joined already.
  void Join(const CollabDates& event, const std::string& user, int level, int64_t now);
  bool HasJoined(const std::string& event, const std::string& user);
  /// The event that the player has joined and not ended; empty without one.
  std::string Unended(const std::string& user);
  bool HasEnded(const std::string& event, const std::string& user);
  void End(const std::string& event, const std::string& user);
  /// What partners see of the player.
  void SetProgress(const std::string& user, const oakmere::api::QuillmoorProgress& progress);

  /// As they stand now.
  std::vector<Place> Of(const CollabDates& event, const std::string& user, int64_t now);
  std::optional<Place> Find(const std::string& id);
  void Write(const Place& place);
  oakmere::api::CollabEventPartnership Show(const Place& place);
  /// Two players build together from now on. Whoever had a partner of the server's own there begins again.
  void Pair(Place mine, Place theirs, int64_t now);

 private:
  std::vector<Place> Read(const std::string& condition, const std::vector<std::string>& values);
  void LetCompanionsPlay(Place& place, const CollabDates& event, int64_t now);
  int FreeCompanion(const Place& place);
  std::optional<Place> FindOpen(const Place& place, int64_t now);
  std::string NewId();

  Database& _database;
  Profiles _profiles;
  CollabCompanions _companions;
  CollabPresets _presets;
};

}  // namespace server
