#include "services/publisher/CrashLog.h"

#include <cstdio>
#include <fstream>

#include "engine/time/Device.h"

namespace services {

using namespace engine;

namespace {
constexpr size_t kLines = 100;
constexpr int kMostReports = 50;  // an error in every frame must not fill the phone
}  // namespace

CrashLog::CrashLog(const std::string& folder) : _path(folder + "/errors.log") {
  _former = Log::Listen([this](LogLevel level, const std::string& text) { Take(level, text); });
}

CrashLog::~CrashLog() { Log::Listen(_former); }

void CrashLog::Take(LogLevel level, const std::string& text) {
  if (_former) {
    _former(level, text);
  } else {
    std::fprintf(stderr, "%s\n", text.c_str());
  }
  const std::lock_guard lock(_guard);
  _last.push_back(text);
  if (_last.size() > kLines) _last.pop_front();
  if (level != LogLevel::Error || _reports >= kMostReports) return;
  std::ofstream file(_path, _reports++ == 0 ? std::ios::trunc : std::ios::app);
  file << "--- " << Device::UtcNow().ToText() << '\n';
  for (const std::string& line : _last) file << line << '\n';
  _last.clear();
}

}  // namespace services
