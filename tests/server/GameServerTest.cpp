#include <grpcpp/grpcpp.h>
#include <gtest/gtest.h>

#include "server/GameServer.h"
#include "server/Session.grpc.pb.h"
#include "server/Storage.grpc.pb.h"
#include "tests/engine/files/TemporaryFolder.h"

namespace server {

using namespace oakmere::api;
using grpc::StatusCode;

namespace {

/// A server with one player, who calls it as a game would.
class GameServerTest : public testing::Test {
 protected:
  GameServerTest() { session = SignIn("device"); }

  StartSessionResponse SignIn(const std::string& device) {
    grpc::ClientContext context;
    StartSessionRequest request;
    request.set_device_id(device);
    StartSessionResponse response;
    EXPECT_TRUE(Session::NewStub(channel)->StartSession(&context, request, &response).ok());
    return response;
  }
  WriteStorageObjectsResponse Write(std::vector<std::array<std::string, 3>> objects) {
    WriteStorageObjectsRequest request;
    for (const auto& [key, value, version] : objects) {
      WriteStorageObject& object = *request.add_objects();
      object.set_collection("PlayerData");
      object.set_key(key);
      object.set_value(value);
      object.set_version(version);
    }
    WriteStorageObjectsResponse response;
    grpc::ClientContext context;
    context.AddMetadata("authorization", "Bearer " + session.token());
    EXPECT_TRUE(Storage::NewStub(channel)->WriteStorageObjects(&context, request, &response).ok());
    return response;
  }
  grpc::Status Read(const std::string& key, const std::string& token, StorageObjects& objects) {
    ReadStorageObjectsRequest request;
    ReadStorageObjectId& id = *request.add_object_ids();
    id.set_collection("PlayerData");
    id.set_key(key);
    id.set_user_id(session.user_id());
    grpc::ClientContext context;
    context.AddMetadata("authorization", "Bearer " + token);
    return Storage::NewStub(channel)->ReadStorageObjects(&context, request, &objects);
  }
  std::string Value(const std::string& key) {
    StorageObjects objects;
    EXPECT_TRUE(Read(key, session.token(), objects).ok());
    return objects.objects_size() == 1 ? objects.objects(0).value() : "";
  }

  engine::TemporaryFolder folder;
  GameServer server{folder.Path() + "/game.db"};
  std::shared_ptr<grpc::Channel> channel = server.Connect();
  StartSessionResponse session;
};

}  // namespace

TEST_F(GameServerTest, WritesAllObjectsOrNoneWhenOneHasChanged) {
  const auto first = Write({{"A", "1", ""}, {"B", "1", ""}});
  ASSERT_EQ(first.written_size(), 2);
  const auto second = Write({{"A", "2", first.written(0).version()}, {"B", "2", "of long ago"}});
  ASSERT_EQ(second.conflicts_size(), 1);
  EXPECT_EQ(second.conflicts(0).key(), "B");
  EXPECT_EQ(second.conflicts(0).version(), first.written(1).version());
  EXPECT_EQ(Value("A"), "1");
  EXPECT_EQ(Write({{"A", "2", ""}}).conflicts_size(), 1) << "an object that exists is not new";
  EXPECT_EQ(Write({{"A", "2", first.written(0).version()}}).written_size(), 1);
  EXPECT_EQ(Value("A"), "2");
}

TEST_F(GameServerTest, KnowsADeviceAgainAndCallsItNewUntilItHasSaved) {
  EXPECT_TRUE(session.is_created());
  EXPECT_TRUE(SignIn("device").is_created());
  Write({{"A", "1", ""}});
  const StartSessionResponse again = SignIn("device");
  EXPECT_EQ(again.user_id(), session.user_id());
  EXPECT_FALSE(again.is_created());
  EXPECT_EQ(Value("A"), "1") << "the first session still stands, for another device";
}

TEST_F(GameServerTest, ShowsRecordsOnlyToTheirPlayer) {
  Write({{"A", "1", ""}});
  StorageObjects objects;
  EXPECT_EQ(Read("A", SignIn("stranger").token(), objects).error_code(), StatusCode::PERMISSION_DENIED);
  EXPECT_EQ(Read("A", "invented", objects).error_code(), StatusCode::UNAUTHENTICATED);
  EXPECT_EQ(objects.objects_size(), 0);
}

}  // namespace server
