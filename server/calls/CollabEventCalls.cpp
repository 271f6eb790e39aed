#include "server/CollabEvent.grpc.pb.h"
#include "server/calls/Calls.h"

namespace server {

using namespace oakmere::api;
using grpc::ServerContext;
using grpc::Status;

namespace {

/// There is no event now.
/// Switched off until it is built.
class CollabEventCalls final : public CollabEvent::Service {
 public:
  explicit CollabEventCalls(const Desk& desk) : _desk(desk) {}

  Status CollabEventSync(ServerContext* context, const CollabEventSyncReq*,
                         CollabEventSyncResp* response) override {
    return Answer(*context, *response);
  }
  Status CollabEventJoin(ServerContext* context, const CollabEventJoinReq*,
                         CollabEventJoinResp* response) override {
    return Answer(*context, *response);
  }
  Status CollabEventClaim(ServerContext* context, const CollabEventClaimReq*,
                          CollabEventClaimResp* response) override {
    return Answer(*context, *response);
  }
  Status CollabEventEnd(ServerContext* context, const CollabEventEndReq*,
                        CollabEventEndResp* response) override {
    return Answer(*context, *response);
  }

 private:
  template <class Response>
  Status Answer(ServerContext& context, Response& response) {
    return _desk.ServePlayer(context, [&](const std::string&) {
      CollabEventData& data = *response.mutable_data();
      data.mutable_instance();
      data.mutable_config();
      return Status::OK;
    });
  }
  Desk _desk;
};

}  // namespace

Service MakeCollabEventCalls(const Desk& desk) {
  return std::make_unique<CollabEventCalls>(desk);
}

}  // namespace server
