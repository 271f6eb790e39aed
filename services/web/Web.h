#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "engine/Scene.h"

namespace services {

enum class WebMethod { Get, Put, Post };

struct WebRequest {
  std::string url;
  WebMethod method = WebMethod::Get;
  /// Sent as JSON with PUT and POST.
  std::string body;
  std::vector<std::pair<std::string, std::string>> headers;
  /// An answer that comes later is ignored. 0 waits for as long as the connection stands.
  float timeout = 30;
  size_t sizeLimit = 16 << 20;
};

struct WebReply {
  /// As 200 or 404; 0 when no answer came.
  int status = 0;
  /// Why there is no good answer; empty when all went well.
  std::string error;
  std::string body;
  /// How much came over the network; the body may have been packed.
  int64_t byteCount = 0;
  bool isTimeout = false;

  bool HasFailed() const { return !error.empty(); }
};

/// Sends requests to web servers. Whatever goes wrong comes back as a reply with an error, on the main
/// thread.
class Web : public engine::Living {
 public:
  /// Ends at the latest when its time is over. Cancelling the token stops the transfer, too; cancelling only
  /// the task that awaits the reply lets it run on unheard.
  engine::Task<WebReply> Send(WebRequest request, engine::CancelToken token = {});

  engine::Task<WebReply> Get(std::string url, float timeout = 30);
  engine::Task<WebReply> Put(std::string url, std::string body, float timeout = 30);
  engine::Task<WebReply> Post(std::string url, std::string body, float timeout = 30);

  /// Whether the phone has a network at all. It says nothing about any server.
  virtual bool IsReachable() const = 0;

 protected:
  /// Asks the server, until the token is cancelled. Called with a request that may be sent.
  virtual engine::Task<WebReply> Ask(WebRequest request, engine::CancelToken token) = 0;
};

}  // namespace services
