#pragma once

#include <sys/types.h>

#include <functional>
#include <map>
#include <string>

namespace engine {

/// Runs the present test once more, in a process of its own, which tells itself by one of the variables: only
/// a process with a single thread may fork and go on.
struct OwnProcess {
  std::map<std::string, std::string> variables;
  /// Runs in the new process and tells whether this machine allows it. It may take no memory: another thread
  /// may have held that lock when the process began.
  std::function<bool()> prepare = [] { return true; };

  static constexpr int kCannotPrepare = 126;
  /// Its exit code, or its signal below 0. What it writes as errors comes to `said`, or to this one's own.
  int Run(std::string* said = nullptr) const;

 private:
  std::vector<std::string> Environment() const;
};

}  // namespace engine
