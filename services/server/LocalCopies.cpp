#include "services/server/LocalCopies.h"

#include <algorithm>

#include "engine/files/Hash.h"

namespace services {

using namespace engine;

bool LocalCopy::ComesFrom(const std::string& cloudVersion) const {
  return cloudVersion == version || std::ranges::find(sent, cloudVersion) != sent.end() ||
         (!data.empty() && cloudVersion == Sha256Text(data));
}

LocalCopies::LocalCopies(std::string folder, Disk& disk) : _folder(std::move(folder)), _disk(disk) {}

LocalCopies::Entry& LocalCopies::Find(const std::string& type) {
  std::shared_ptr<Entry>& entry = _entries[type];
  if (entry) return *entry;
  entry = std::make_shared<Entry>(_folder, type, _disk);
  const auto text = entry->file.Read();
  if (text && !FromJson(*text, entry->copy)) {
    entry->isLost = true;
    const FileResult result = entry->file.SetAside("it is no saved record");
    if (!result) Log::Error(result.problem);
  }
  return *entry;
}

LocalCopy& LocalCopies::Get(const std::string& type) {
  return Find(type).copy;
}

Task<bool> LocalCopies::Write(std::string type, LocalCopy copy) {
  Find(type).copy = std::move(copy);
  const std::shared_ptr<Entry> entry = _entries[type];
  entry->isLost = false;
  const int state = ++entry->newest;
  const std::string text = ToJson(entry->copy);
  ++_writes;
  const Finally end([this] { --_writes; });
  co_return co_await OnWorker([entry, text, state] { return Save(*entry, text, state); });
}

bool LocalCopies::WriteAtOnce(const std::string& type, LocalCopy copy) {
  Entry& entry = Find(type);
  entry.copy = std::move(copy);
  entry.isLost = false;
  return Save(entry, ToJson(entry.copy), ++entry.newest);
}

bool LocalCopies::Save(Entry& entry, const std::string& text, int state) {
  const std::lock_guard lock(entry.guard);
  if (state <= entry.written) return true;  // a newer state has overtaken it
  const FileResult result = entry.file.Write(text);
  if (!result) {
    Log::Error(result.problem);
    return false;
  }
  entry.written = state;
  return true;
}

void LocalCopies::SetAside(const std::string& type, const std::string& text, const std::string& reason) {
  Entry& entry = Find(type);
  const std::lock_guard lock(entry.guard);
  SafeFile kept(_folder, type + ".text", _disk);
  FileResult result = kept.Write(text);
  if (result) result = kept.SetAside(reason);
  if (!result) Log::Error(result.problem);
  if (entry.copy.data != text) return;
  entry.copy.data.clear();
  entry.isLost = true;
}

}  // namespace services
