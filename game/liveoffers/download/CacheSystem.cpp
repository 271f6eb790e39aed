#include "game/liveoffers/download/CacheSystem.h"

#include "engine/ScopeGuards.h"
#include "game/core/SavedFiles.h"

namespace zephro {

using namespace engine;

CacheSystem::CacheSystem(const std::string& fileName)
    : _file(std::make_shared<SafeFile>(quillmoor::SavedFiles::Folder(), fileName)) {}

Task<std::string> CacheSystem::ReadCache() {
  co_return co_await OnWorker([file = _file] { return file->Read().value_or(""); });
}

void CacheSystem::UpdateCacheIfNeeded(std::string newData) {
  _wanted = std::move(newData);
  if (!_isWriting) Write().Forget();
}

Task<> CacheSystem::Write() {
  const ScopedFlag writing(_isWriting);
  while (_wanted != _written) {
    _written = _wanted;
    const FileResult result = co_await OnWorker([file = _file, text = _wanted]() -> FileResult {
      return file->Read() == text ? FileResult() : file->Write(text);
    });
    if (!result) Log::Warning(result.problem);
  }
}

}  // namespace zephro
