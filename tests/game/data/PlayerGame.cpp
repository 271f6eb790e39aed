#include "tests/game/data/PlayerGame.h"

#include <grpcpp/grpcpp.h>

#include "server/Storage.grpc.pb.h"

namespace quillmoor {

using namespace oakmere::api;

std::map<std::string, std::string> PlayerRun::CloudCopies(std::vector<std::string> types) {
  ReadStorageObjectsRequest request;
  for (const std::string& type : types) {
    ReadStorageObjectId& id = *request.add_object_ids();
    id.set_collection("PlayerData");
    id.set_key(type);
    id.set_user_id(network->server->userID());
  }
  const auto reply = std::make_shared<StorageObjects>();
  const auto ask = [](engine::Ref<services::OakmereServer> server, ReadStorageObjectsRequest request,
                      std::shared_ptr<StorageObjects> reply) -> engine::Task<> {
    co_await server->Call([request, reply](const auto& channel, auto& context) {
      return Storage::NewStub(channel)->ReadStorageObjects(&context, request, reply.get());
    });
  };
  ask(*network->server, request, reply).Forget();
  while (network->server->IsCalling()) Wait();
  std::map<std::string, std::string> texts;
  for (const StorageObject& object : reply->objects()) texts[object.key()] = object.value();
  return texts;
}

}  // namespace quillmoor
