#pragma once

#include <cstdint>
#include <mutex>
#include <vector>

#include "tests/engine/files/FolderState.h"

namespace engine {

/// Hears of each file that the game replaces in a folder, on whichever thread. So a test can go on with the
/// files of any moment, as a game that was killed there does, or let the disk be full for one of them.
class WatchedFiles {
 public:
  explicit WatchedFiles(std::string folder);
  WatchedFiles(const WatchedFiles&) = delete;
  ~WatchedFiles() { End(); }
  void End();

  /// How many were replaced.
  int Changes() const { return static_cast<int>(_changes.size()); }
  /// Brings back the files of the moment after so many changes.
  void GoTo(int changes) const;
  /// From now on there is no place for a file of this name; none is refused without one.
  void Refuse(std::string name);
  /// The game dies after so many more changes, and no file is replaced any more.
  void DieAfter(int changes);
  bool IsDead() const;

  /// For the system's call: false when the disk is full.
  static bool MayReplace(const std::string& path);
  static void Note(const std::string& path);

 private:
  struct Change {
    std::string path, content;
  };

  std::string _folder, _refused;
  size_t _lastChange = SIZE_MAX;
  FolderState _start;
  std::vector<Change> _changes;
  static inline std::mutex _guard;
  static inline WatchedFiles* _current = nullptr;
};

}  // namespace engine
