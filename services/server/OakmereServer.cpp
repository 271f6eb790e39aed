#include "services/server/OakmereServer.h"

#include <grpcpp/grpcpp.h>

#include <condition_variable>
#include <mutex>
#include <set>
#include <thread>

#include "server/GameServer.h"
#include "server/Session.grpc.pb.h"

namespace services {

using namespace engine;
using namespace oakmere::api;

/// What is under way. Each call has a thread of its own: behind a silent server, nothing else may have to
/// wait.
struct OakmereServer::RunningCalls {
  std::mutex guard;
  std::condition_variable isOver;
  std::set<grpc::ClientContext*> contexts;
  int threads = 0;
  bool isStopped = false;

  static void Start(const std::shared_ptr<RunningCalls>& calls, std::function<void()> step) {
    const std::lock_guard lock(calls->guard);
    ++calls->threads;
    std::thread([calls, step = std::move(step)]() mutable {
      step();
      step = nullptr;
      const std::lock_guard lock(calls->guard);
      --calls->threads;
      calls->isOver.notify_all();
    }).detach();
  }
  bool Add(grpc::ClientContext& context) {
    const std::lock_guard lock(guard);
    if (!isStopped) contexts.insert(&context);
    return !isStopped;
  }
  void Remove(grpc::ClientContext& context) {
    const std::lock_guard lock(guard);
    contexts.erase(&context);
  }
  void Stop() {
    std::unique_lock lock(guard);
    isStopped = true;
    for (grpc::ClientContext* context : contexts) context->TryCancel();
    isOver.wait(lock, [this] { return threads == 0; });
  }
};

OakmereServer::OakmereServer(const Settings& settings) : _calls(std::make_shared<RunningCalls>()) {
  if (settings.address.empty()) {
    _inner = std::make_unique<server::GameServer>(settings.databaseFile);
    _channel = _inner->Connect();
  } else {
    _channel = grpc::CreateChannel(settings.address, grpc::SslCredentials({}));
  }
}

OakmereServer::~OakmereServer() {
  StopServer();
}

void OakmereServer::StartServer(std::string userId) {
  SignIn(std::move(userId)).Forget();
}

void OakmereServer::StopServer() {
  _signingIn.Cancel();
  _calls->Stop();
}

void OakmereServer::SubscribeOnInitFinishedEvent(Action<> action) {
  if (_isSignedIn) return action();
  _onInitFinished.Add(std::move(action));
}

Task<> OakmereServer::SignIn(std::string deviceId) {
  co_await CancelledBy(_signingIn.Restart());
  StartSessionRequest request;
  request.set_device_id(deviceId);
  const auto session = std::make_shared<StartSessionResponse>();
  std::string formerProblem;
  while (true) {
    const ServerAnswer answer = co_await Call([request, session](const auto& channel, auto& context) {
      return Session::NewStub(channel)->StartSession(&context, request, session.get());
    });
    if (answer) break;
    if (answer.problem != formerProblem) Log::Warning("Oakmere Failure : " + answer.problem);
    formerProblem = answer.problem;
    co_await RealSeconds(5);
  }
  _userId = session->user_id();
  _token = session->token();
  _isCreated = session->is_created();
  _isSignedIn = true;
  _onInitFinished();
  _onInitFinished.Clear();
}

Task<ServerAnswer> OakmereServer::Call(Step step, float seconds) {
  const auto call = [step, seconds, channel = _channel, token = _token, calls = _calls]() -> ServerAnswer {
    grpc::ClientContext context;
    context.set_deadline(std::chrono::system_clock::now() +
                         std::chrono::milliseconds(static_cast<int>(seconds * 1000)));
    if (!token.empty()) context.AddMetadata("authorization", "Bearer " + token);
    if (!calls->Add(context)) return {"The game is ending."};
    const grpc::Status status = step(channel, context);
    calls->Remove(context);
    if (status.ok()) return {};
    return {status.error_message().empty() ? "no answer" : status.error_message()};
  };
  ++_running;
  const Finally end([this] { --_running; });
  Completion<ServerAnswer> answer;
  RunningCalls::Start(_calls, [call, answer] {
    PostToMain([answer, result = call()]() mutable { answer.Complete(result); });
  });
  co_return co_await answer;
}

}  // namespace services
