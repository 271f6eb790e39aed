#pragma once

#include <map>
#include <memory>
#include <system_error>

#include "engine/files/Disk.h"

namespace engine {

/// Fake disk in memory that can fail at any step, or lose its power: then only flushed data is kept.
class UnreliableDisk : public Disk {
 public:
  struct Content {
    std::string written, flushed;
  };
  using Folder = std::map<std::string, std::shared_ptr<Content>>;

  /// The operation that fails, as a value of `steps`; -1: none.
  int failingStep = -1;
  int error = ENOSPC;
  int steps = 0;
  size_t mostAtOnce = SIZE_MAX;

  void LosePowerAt(int step) { failingStep = step, error = EIO, _isWithoutPower = false, _losesPower = true; }

  /// Restores the state after a power cut. With `keepsNames`, files exist under their new names although the
  /// folder was not flushed, but content that was not flushed is still lost.
  void ComeBack(bool keepsNames) {
    if (!keepsNames) _names = _flushedNames;
    for (auto& [name, content] : _names)
      content = std::make_shared<Content>(content->flushed, content->flushed);
    _flushedNames = _names;
    failingStep = -1;
    _losesPower = _isWithoutPower = false;
  }

  std::vector<std::string> Names() const {
    std::vector<std::string> names;
    for (const auto& [name, content] : _names) names.push_back(name);
    return names;
  }

  int Create(const std::string& path) override {
    Step();
    _open.push_back(_names[path] = std::make_shared<Content>());
    return static_cast<int>(_open.size()) - 1;
  }
  size_t Append(int file, std::string_view bytes) override {
    const std::string_view part = bytes.substr(0, mostAtOnce);
    Step([&] { _open[file]->written += part.substr(0, part.size() / 2); });
    _open[file]->written += part;
    return part.size();
  }
  void Flush(int file) override {
    Step();
    _open[file]->flushed = _open[file]->written;
  }
  void Close(int) noexcept override {}
  void Rename(const std::string& from, const std::string& to) override {
    Step();
    _names[to] = std::move(_names.at(from));
    _names.erase(from);
  }
  void FlushFolder(const std::string&) override {
    Step();
    _flushedNames = _names;
  }
  void Delete(const std::string& path) override {
    Step();
    _names.erase(path);
  }
  std::optional<std::string> Read(const std::string& path) override {
    Step();
    const auto found = _names.find(path);
    return found == _names.end() ? std::nullopt : std::optional(found->second->written);
  }
  std::vector<std::string> List(const std::string& folder) override {
    std::vector<std::string> names;
    for (const std::string& path : Names()) names.push_back(path.substr(folder.size() + 1));
    return names;
  }

 private:
  void Step() {
    Step([] {});
  }
  template <class Half>
  void Step(Half half) {
    const bool fails = steps++ == failingStep;
    if (fails) half();
    _isWithoutPower |= fails && _losesPower;
    if (fails || _isWithoutPower) throw std::system_error(error, std::generic_category(), "disk");
  }

  Folder _names, _flushedNames;
  std::vector<std::shared_ptr<Content>> _open;
  bool _losesPower = false, _isWithoutPower = false;
};

}  // namespace engine
