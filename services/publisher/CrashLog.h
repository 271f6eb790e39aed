#pragma once

#include <deque>
#include <mutex>
#include <string>

#include "engine/Log.h"

namespace services {

/// Keeps the last things that the game said, and writes them down with each error, so that it can be understood
/// later. Everything goes on to the former listener of the log, too.
class CrashLog {
 public:
  explicit CrashLog(const std::string& folder);
  ~CrashLog();
  CrashLog(const CrashLog&) = delete;
  CrashLog& operator=(const CrashLog&) = delete;

  /// A failure that the game could live with.
  void LogException(const std::string& text) { engine::Log::Error(text); }

 private:
  void Take(engine::LogLevel level, const std::string& text);
  std::string _path;
  std::mutex _guard;
  std::deque<std::string> _last;
  int _reports = 0;
  engine::Log::Listener _former;
};

}  // namespace services
