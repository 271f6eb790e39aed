#include "game/debug/pictures/WorldPlayers.h"

#include <grpcpp/grpcpp.h>

#include <array>

#include "engine/Format.h"
#include "engine/Log.h"
#include "game/core/scores/DefaultScorable.h"
#include "server/Accounts.grpc.pb.h"
#include "server/GameServer.h"
#include "server/Leaderboards.grpc.pb.h"
#include "server/Profiles.grpc.pb.h"

namespace quillmoor {

using namespace engine;
using namespace oakmere::api;

namespace {

constexpr std::array kNames = {"Marlene",
                               "김민지",
                               "Øystein",
                               "たけし",
                               "Nonna Pina",
                               "Дмитрий",
                               "Sofía",
                               "小雨",
                               "Aino",
                               "Mr. Wobble",
                               "Zoë",
                               "",
                               "Captain Bob of the Seven Seas"};

template <class Call>
void Expect(const Call& call, const std::string& token) {
  grpc::ClientContext context;
  if (!token.empty()) context.AddMetadata("authorization", "Bearer " + token);
  const grpc::Status status = call(context);
  if (!status.ok()) Log::Warning("The local server rejected a player: " + status.error_message());
}

}  // namespace

void WorldPlayers::Register(server::GameServer& server, int count, int highestLevel) {
  const auto line = server.Connect();
  const auto accounts = Oakmere::NewStub(line);
  const auto profiles = PlayerProfile::NewStub(line);
  const auto boards = LeaderboardService::NewStub(line);
  for (int i = 0; i < count; ++i) {
    Session session;
    AuthenticateDeviceRequest device;
    device.set_device_id(Format("world-player-{}", i));
    Expect([&](auto& context) { return accounts->AuthenticateDevice(&context, device, &session); }, "");

    const auto place = static_cast<size_t>(i);
    UpdatePlayerProfileReq profile;
    profile.mutable_display_name()->set_value(kNames[place % kNames.size()]);
    const DefaultScorable look("", 0, "", 1, 1);
    if (i % 4 != 3) profile.mutable_avatar_id()->set_value(look.avatarID + "|" + look.accessoryID);
    UpdatePlayerProfileResp known;
    Expect([&](auto& context) { return profiles->UpdatePlayerProfile(&context, profile, &known); },
           session.token());

    WriteLeaderboardRecordRequest score;
    score.set_leaderboard_id("global-leaderboard-1");
    score.set_score(highestLevel - 3 * i);
    LeaderboardRecord record;
    Expect([&](auto& context) { return boards->WriteLeaderboardRecord(&context, score, &record); },
           session.token());
  }
}

}  // namespace quillmoor
