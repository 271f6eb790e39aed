#pragma once

#include <string>

#include "engine/Scene.h"
#include "engine/files/SafeFile.h"

namespace zephro {

/// Keeps the latest text of a list for starts without a network.
class CacheSystem : public engine::Living {
 public:
  explicit CacheSystem(const std::string& fileName);

  /// Empty without a file.
  engine::Task<std::string> ReadCache();
  /// Of several texts in a row the last one stays.
  void UpdateCacheIfNeeded(std::string newData);

 private:
  engine::Task<> Write();

  std::shared_ptr<engine::SafeFile> _file;
  std::string _wanted, _written;
  bool _isWriting = false;
};

}  // namespace zephro
