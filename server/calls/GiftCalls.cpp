#include <chrono>

#include "server/Database.h"
#include "server/GameServer.h"
#include "server/Gifts.grpc.pb.h"
#include "server/ProtoText.h"
#include "server/calls/Calls.h"

namespace server {

using namespace oakmere::api;
using grpc::ServerContext;
using grpc::Status;
using grpc::StatusCode;

namespace {

class GiftCalls final : public Gifts::Service {
 public:
  GiftCalls(const CallGuard& guard, Database& database) : _guard(guard), _database(database) {
    _database.Run(
        "CREATE TABLE IF NOT EXISTS gifts (user TEXT, id TEXT, gift TEXT NOT NULL, claimed INTEGER "
        "NOT NULL DEFAULT 0, PRIMARY KEY (user, id))");
  }

  Status GetPendingGifts(ServerContext* context, const GetPendingGiftsReq*,
                         GetPendingGiftsResp* response) override {
    return _guard.ServePlayer(*context, [&](const std::string& user) {
      *response->mutable_data() = Pending(user);
      return Status::OK;
    });
  }

  Status ClaimGifts(ServerContext* context, const ClaimGiftsReq* request, ClaimGiftsResp* response) override {
    return _guard.ServePlayer(*context, [&](const std::string& user) -> Status {
      constexpr int kMax = 100;
      if (request->gift_ids_size() > kMax)
        return {StatusCode::INVALID_ARGUMENT, "Too many ids; the limit is 100."};
      Database::Transaction transaction(_database);
      for (const std::string& id : request->gift_ids()) {
        const auto claimed = _database.Run(
            "UPDATE gifts SET claimed = strftime('%s', 'now') WHERE user = ? AND id = ? AND claimed = 0 "
            "RETURNING id",
            {user, id});
        (*response->mutable_claimed_gifts())[id] |= !claimed.empty();
      }
      transaction.Commit();
      *response->mutable_data() = Pending(user);
      return Status::OK;
    });
  }

 private:
  GiftsData Pending(const std::string& user) {
    GiftsData data;
    for (const auto& row : _database.Run(
             "SELECT gift FROM gifts WHERE user = ? AND claimed = 0 ORDER BY rowid LIMIT 100", {user})) {
      *data.add_gifts() = FromText<Gift>(row[0]);
    }
    return data;
  }

  CallGuard _guard;
  Database& _database;
};

}  // namespace

void GameServer::SendGift(const std::string& user, Gift gift) {
  const auto now = std::chrono::system_clock::now().time_since_epoch();
  gift.set_sent_at_unix_secs(static_cast<int>(std::chrono::duration_cast<std::chrono::seconds>(now).count()));
  SharedDatabase().Run("INSERT OR REPLACE INTO gifts (user, id, gift) VALUES (?, ?, ?)",
                       {user, gift.id(), ToText(gift)});
}

Service MakeGiftCalls(const CallGuard& guard, Database& database) {
  return std::make_unique<GiftCalls>(guard, database);
}

}  // namespace server
