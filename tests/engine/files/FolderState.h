#pragma once

#include <map>
#include <string>

namespace engine {

/// All files of a folder as they were at one moment, also while the game writes there.
class FolderState {
 public:
  explicit FolderState(std::string folder);
  void BringBack() const;

 private:
  using Files = std::map<std::string, std::string>;
  Files Read() const;
  std::string _folder;
  Files _files;
};

}  // namespace engine
