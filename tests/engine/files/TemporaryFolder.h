#pragma once

#include <stdlib.h>

#include <filesystem>
#include <string>

namespace engine {

/// Temporary folder that is deleted at the end of the test.
class TemporaryFolder {
 public:
  TemporaryFolder() {
    _path = (std::filesystem::temp_directory_path() / "quillmoor-XXXXXX").string();
    if (!mkdtemp(_path.data())) throw std::runtime_error("no temporary folder");
  }
  TemporaryFolder(const TemporaryFolder&) = delete;
  ~TemporaryFolder() { std::filesystem::remove_all(_path); }

  const std::string& Path() const { return _path; }

 private:
  std::string _path;
};

}  // namespace engine
