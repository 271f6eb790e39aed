#include <algorithm>
#include <array>

#include "server/Database.h"
#include "server/Leaderboards.grpc.pb.h"
#include "server/Profiles.h"
#include "server/calls/Calls.h"

namespace server {

using namespace oakmere::api;
using grpc::ServerContext;
using grpc::Status;
using grpc::StatusCode;

namespace {

bool IsBoard(const std::string& id) {
  constexpr std::array<std::string_view, 5> kBoards = {"global-leaderboard-1", "team-global", "team-league",
                                                       "team-trophy", "team-streak"};
  return std::ranges::find(kBoards, id) != kBoards.end();
}

const Status kNoBoard(StatusCode::NOT_FOUND, "There is no such leaderboard.");

/// Of two equal scores, the one that was reached first is ahead.
constexpr const char* kRanked =
    "WITH ranked AS (SELECT user, score, row_number() OVER (ORDER BY score DESC, time, user) AS rank "
    "FROM scores WHERE board = ?1) SELECT user, score, rank FROM ranked ";

class LeaderboardCalls final : public LeaderboardService::Service {
 public:
  LeaderboardCalls(const Desk& desk, Database& database)
      : _desk(desk), _database(database), _profiles(database) {
    _database.Run(
        "CREATE TABLE IF NOT EXISTS scores (board TEXT, user TEXT, score INTEGER, time INTEGER, "
        "PRIMARY KEY (board, user))");
  }

  Status WriteLeaderboardRecord(ServerContext* context, const WriteLeaderboardRecordRequest* request,
                                LeaderboardRecord* response) override {
    return _desk.ServePlayer(*context, [&](const std::string& user) -> Status {
      const std::string& board = request->leaderboard_id();
      if (!IsBoard(board)) return kNoBoard;
      // Writing the same score again keeps its place.
      _database.Run(
          "INSERT INTO scores VALUES (?1, ?2, CAST(?3 AS INTEGER), strftime('%s', 'now')) "
          "ON CONFLICT DO UPDATE SET score = excluded.score, time = excluded.time "
          "WHERE score <> excluded.score",
          {board, user, std::to_string(request->score())});
      *response = Records(board, "WHERE user = ?2", {user}).at(0);
      return Status::OK;
    });
  }

  Status ListLeaderboardRecords(ServerContext* context, const ListLeaderboardRecordsRequest* request,
                                LeaderboardRecordList* response) override {
    return _desk.ServePlayer(*context, [&](const std::string&) -> Status {
      const std::string& board = request->leaderboard_id();
      if (!IsBoard(board)) return kNoBoard;
      const std::string page = std::to_string(std::clamp(request->limit(), 0, kMost));
      const std::string offset = std::to_string(std::max(request->offset(), 0));
      const bool isRising = request->sort_order() == "asc";
      const char* order =
          isRising ? "ORDER BY rank DESC LIMIT ?2 OFFSET ?3" : "ORDER BY rank LIMIT ?2 OFFSET ?3";
      const auto records = Records(board, order, {page, offset});
      response->mutable_records()->Add(records.begin(), records.end());
      const int owners = std::min(request->owner_ids_size(), kMost);
      for (int i = 0; i < owners; ++i) {
        for (const auto& record : Records(board, "WHERE user = ?2", {request->owner_ids(i)}))
          *response->add_owner_records() = record;
      }
      response->set_total(Total(board));
      return Status::OK;
    });
  }

  Status ListLeaderboardPlayerDataRecordsAroundOwner(ServerContext* context,
                                                     const ListLeaderboardRecordsAroundOwnerRequest* request,
                                                     LeaderboardPlayerDataRecordList* response) override {
    return _desk.ServePlayer(*context, [&](const std::string&) -> Status {
      const std::string& board = request->leaderboard_id();
      if (!IsBoard(board)) return kNoBoard;
      const auto own = Records(board, "WHERE user = ?2", {request->owner_id()});
      response->set_total(Total(board));
      if (own.empty()) return Status::OK;
      const int limit = request->has_limit() ? std::min<uint32_t>(request->limit().value(), kMost) : 10;
      const int first = std::max(own[0].rank() - limit / 2, 1);
      for (const LeaderboardRecord& record :
           Records(board, "WHERE rank >= CAST(?2 AS INTEGER) ORDER BY rank LIMIT ?3",
                   {std::to_string(first), std::to_string(limit)})) {
        *response->add_records() = WithPlayer(record);
      }
      *response->add_owner_records() = WithPlayer(own[0]);
      return Status::OK;
    });
  }

 private:
  static constexpr int kMost = 100;

  std::vector<LeaderboardRecord> Records(const std::string& board, const char* choice, Database::Row values) {
    values.insert(values.begin(), board);
    std::vector<LeaderboardRecord> records;
    for (const Database::Row& row : _database.Run(std::string(kRanked) + choice, values)) {
      LeaderboardRecord& record = records.emplace_back();
      record.set_leaderboard_id(board);
      record.set_owner_id(row[0]);
      record.set_score(std::stoi(row[1]));
      record.set_rank(std::stoi(row[2]));
    }
    return records;
  }
  int Total(const std::string& board) {
    return std::stoi(_database.Run("SELECT count(*) FROM scores WHERE board = ?", {board}).at(0).at(0));
  }
  LeaderboardPlayerDataRecord WithPlayer(const LeaderboardRecord& record) {
    LeaderboardPlayerDataRecord result;
    result.set_leaderboard_id(record.leaderboard_id());
    PlayerData& player = *result.mutable_player_data();
    player = _profiles.Read(record.owner_id());
    player.set_points(record.score());
    player.set_position_in_ranking(record.rank());
    return result;
  }

  Desk _desk;
  Database& _database;
  Profiles _profiles;
};

}  // namespace

Service MakeLeaderboardCalls(const Desk& desk, Database& database) {
  return std::make_unique<LeaderboardCalls>(desk, database);
}

}  // namespace server
