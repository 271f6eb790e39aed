#pragma once

#include <deque>
#include <fstream>
#include <mutex>
#include <string>

#include "engine/Log.h"

namespace services {

/// Keeps the last things that the game said, and writes them down with each error, so that it can be
/// understood later. After a crash the next start writes down what the lost run said last. Everything goes on
/// to the former listener of the log, too.
class CrashLog {
 public:
  /// Writes "errors.log" in this folder.
  explicit CrashLog(std::string folder);
  ~CrashLog();
  CrashLog(const CrashLog&) = delete;
  CrashLog& operator=(const CrashLog&) = delete;

  /// The text with keys, tokens and codes made unreadable.
  static std::string WithoutSecrets(std::string_view text);

 private:
  void Take(engine::LogLevel level, const std::string& text);
  void ReportFormerRun();
  void Report(std::string_view title, const std::deque<std::string>& lines) const;
  void StartRunFile();

  std::string _folder;
  std::mutex _guard;
  std::deque<std::string> _last;
  std::ofstream _run;  // exists only while the game runs
  int _runLines = 0, _reports = 0;
  engine::Log::Listener _former;
};

}  // namespace services
