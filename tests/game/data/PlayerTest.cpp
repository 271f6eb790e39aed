#include "tests/game/data/PlayerTest.h"

#include <grpcpp/grpcpp.h>

#include "engine/files/Hash.h"
#include "server/Storage.grpc.pb.h"

namespace quillmoor {

using namespace oakmere::api;

namespace {

engine::Task<> Send(engine::Ref<services::OakmereServer> server, services::OakmereServer::Step step) {
  const auto answer = co_await server->Call(std::move(step));
  EXPECT_EQ(answer.problem, "");
}

}  // namespace

void PlayerRun::Ask(services::OakmereServer::Step step) {
  Send(*network->server, std::move(step)).Forget();
  while (network->server->IsCalling()) Wait();
}

std::map<std::string, std::string> PlayerRun::CloudCopies(const std::vector<std::string>& types) {
  ReadStorageObjectsRequest request;
  for (const std::string& type : types) {
    ReadStorageObjectId& id = *request.add_object_ids();
    id.set_collection("PlayerData");
    id.set_key(type);
    id.set_user_id(network->server->userID());
  }
  const auto reply = std::make_shared<StorageObjects>();
  Ask([request, reply](const auto& channel, auto& context) {
    return Storage::NewStub(channel)->ReadStorageObjects(&context, request, reply.get());
  });
  std::map<std::string, std::string> texts;
  for (const StorageObject& object : reply->objects()) texts[object.key()] = object.value();
  return texts;
}

void PlayerRun::WriteElsewhere(const std::string& type, const std::string& text) {
  WriteStorageObjectsRequest request;
  WriteStorageObject& object = *request.add_objects();
  object.set_collection("PlayerData");
  object.set_key(type);
  object.set_value(text);
  if (const std::string now = CloudText(type); !now.empty()) object.set_version(engine::Sha256Text(now));
  const auto reply = std::make_shared<WriteStorageObjectsResponse>();
  Ask([request, reply](const auto& channel, auto& context) {
    return Storage::NewStub(channel)->WriteStorageObjects(&context, request, reply.get());
  });
  EXPECT_EQ(reply->written_size(), 1);
}

void PlayerTest::ReplaceStored(const std::string& type, const std::string& stored) {
  engine::SafeFile file(folder.Path(), "records.txt");
  std::string text = file.Read().value_or("");
  const size_t start = text.find(type + " ");
  ASSERT_NE(start, text.npos);
  text.replace(start, text.find('\n', start) - start, type + " " + stored);
  ASSERT_TRUE(file.Write(text));
}

}  // namespace quillmoor
