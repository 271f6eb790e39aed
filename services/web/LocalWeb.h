#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "services/web/Web.h"

namespace services {

/// What befalls the answers of a `LocalWeb`.
enum class WebTrouble {
  None,
  /// No connection comes about.
  Refused,
  /// No answer comes, ever.
  Silent,
  /// The server answers with status 500.
  Failing,
  /// Half of the body is missing.
  Damaged,
  /// The phone has no network.
  Unreachable,
};

/// Answers requests inside the game: for the local game server, and for tests and developers, who can make it
/// slow, silent or wrong.
class LocalWeb : public Web {
 public:
  using Answer = std::function<WebReply(const WebRequest&)>;

  /// Addresses that nobody serves here go to the other one; without it, they are not found.
  explicit LocalWeb(std::shared_ptr<Web> others = nullptr) : _others(std::move(others)) {}

  /// Answers all addresses that begin so; the longest beginning counts.
  void Serve(std::string beginning, Answer answer);
  void Serve(std::string beginning, std::string body);

  WebTrouble trouble = WebTrouble::None;
  /// Seconds of real time until an answer comes.
  float delay = 0;
  /// What was asked here, the latest last.
  std::vector<WebRequest> requests;

  bool IsReachable() const override;

 protected:
  engine::Task<WebReply> Ask(WebRequest request, engine::CancelToken token) override;

 private:
  const Answer* Find(const std::string& url) const;
  std::shared_ptr<Web> _others;
  std::map<std::string, Answer> _answers;
};

}  // namespace services
