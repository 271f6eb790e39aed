#pragma once

#include <string>
#include <vector>

#include "game/data/BaseData.h"

namespace quillmoor {

/// Records that gave way to another phone's when both were merged. The record that takes them in may not be
/// read yet at that moment, so they wait among the preferences.
class GivenWay {
 public:
  explicit GivenWay(const char* key) : _key(key) {}

  void Keep(const BaseData& record) const;
  bool IsEmpty() const;
  template <class Record>
  std::vector<Record> All() const {
    std::vector<Record> records;
    for (const std::string& line : Lines()) {
      Record record;
      if (engine::FromJson(line, record)) records.push_back(std::move(record));
    }
    return records;
  }
  /// Once they are saved elsewhere.
  void Forget() const;

 private:
  std::vector<std::string> Lines() const;
  const char* _key;
};

}  // namespace quillmoor
