#pragma once

#include <deque>
#include <mutex>
#include <vector>

namespace quillmoor {

/// Queue that keeps only the newest items, up to a limit, such as the player's last results.
template <class T>
class FixedSizedQueue {
 public:
  explicit FixedSizedQueue(int capacity, const std::vector<T>& array = {}) : _limit(capacity) {
    for (const T& item : array) Enqueue(item);
  }

  void Enqueue(T obj) {
    const std::lock_guard lock(lockObject);
    _q.push_back(std::move(obj));
    while (!_q.empty() && static_cast<int64_t>(_q.size()) > _limit) _q.pop_front();
  }
  /// Returns the items from the oldest to the newest.
  std::vector<T> Items() const {
    const std::lock_guard lock(lockObject);
    return {_q.begin(), _q.end()};
  }

 private:
  std::deque<T> _q;
  mutable std::mutex lockObject;
  int _limit;
};

}  // namespace quillmoor
