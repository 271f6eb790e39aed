#pragma once

#include <string>
#include <unordered_map>
#include <utility>

namespace engine {

/// Cache of results by key. It drops results that were not used recently, and keeps at most twice `count` of
/// them.
template <class Value>
class RecentCache {
 public:
  explicit RecentCache(size_t count) : _count(count) {}

  const Value* Find(const std::string& key) {
    if (const auto found = _recent.find(key); found != _recent.end()) return &found->second;
    const auto old = _old.find(key);
    return old == _old.end() ? nullptr : &Add(key, std::move(old->second));
  }

  const Value& Add(const std::string& key, Value value) {
    if (_recent.size() >= _count) {
      _old = std::move(_recent);
      _recent.clear();
    }
    return _recent.insert_or_assign(key, std::move(value)).first->second;
  }

  void Clear() {
    _recent.clear();
    _old.clear();
  }

 private:
  size_t _count;
  std::unordered_map<std::string, Value> _recent, _old;
};

}  // namespace engine
