#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/Scene.h"

namespace grpc {
class Channel;
class ClientContext;
class Status;
}  // namespace grpc

namespace server {
class GameServer;
}

namespace services {

/// How a call to the server ended.
struct ServerAnswer {
  /// Why there is no answer; empty when all went well.
  std::string problem;

  explicit operator bool() const { return problem.empty(); }
};

/// The game's line to its server: who the player is there, and the channel over which all calls go.
class OakmereServer : public engine::Living {
 public:
  struct Settings {
    /// As "game.example:7349"; empty for the server that runs inside the game.
    std::string address;
    /// Where that one keeps its data.
    std::string databaseFile;
  };
  explicit OakmereServer(const Settings& settings);
  ~OakmereServer() override;

  /// Signs in under this id in the background, and tries again until it succeeds.
  void StartServer(std::string userId);
  /// Ends all running calls.
  void StopServer();
  /// Runs the action once the player is signed in; at once when that has happened.
  void SubscribeOnInitFinishedEvent(engine::Action<> action);

  /// None before the player is signed in.
  std::shared_ptr<grpc::Channel> channel() const { return _isSignedIn ? _channel : nullptr; }
  const std::string& userID() const { return _userId; }
  /// The account is new: nothing had been saved for it when this run began.
  bool isCreated() const { return _isCreated; }

  /// One call, on another thread, with the session's token. Ends with a problem when its time is over; the
  /// server may have done what it was asked all the same.
  using Step = std::function<grpc::Status(const std::shared_ptr<grpc::Channel>&, grpc::ClientContext&)>;
  engine::Task<ServerAnswer> Call(Step step, float seconds = 10);

  /// Some call waits for its answer.
  bool IsCalling() const { return _running > 0; }

  /// The server inside the game, whose answers a developer can disturb; null for one elsewhere.
  server::GameServer* InnerServer() const { return _inner.get(); }

 private:
  struct RunningCalls;
  engine::Task<> SignIn(std::string deviceId);

  std::unique_ptr<server::GameServer> _inner;
  std::shared_ptr<grpc::Channel> _channel;
  std::shared_ptr<RunningCalls> _calls;
  engine::CancelSource _signingIn;
  engine::Event<> _onInitFinished;
  std::string _userId;
  std::string _token;
  int _running = 0;
  bool _isSignedIn = false;
  bool _isCreated = false;
};

}  // namespace services
