#pragma once

#include <grpcpp/grpcpp.h>

#include <functional>
#include <string>

namespace server {

class Accounts;
class GameServer;

/// Every call passes here: it asks who calls, and brings the troubles that a developer has chosen. Developers
/// name a call by the function that answers it.
class Desk {
 public:
  Desk(GameServer& owner, Accounts& accounts) : _owner(owner), _accounts(accounts) {}

  /// For anybody.
  grpc::Status Serve(grpc::ServerContext& context, const std::function<grpc::Status()>& work,
                     const char* call = __builtin_FUNCTION()) const;
  /// Only for a player who is signed in. The work gets the player's id.
  grpc::Status ServePlayer(grpc::ServerContext& context,
                           const std::function<grpc::Status(const std::string& user)>& work,
                           const char* call = __builtin_FUNCTION()) const;

 private:
  std::string PlayerOf(const grpc::ServerContext& context) const;

  GameServer& _owner;
  Accounts& _accounts;
};

}  // namespace server
