#pragma once

#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "engine/Scene.h"
#include "engine/files/SafeFile.h"

namespace services {

/// One record on this device, with what is needed to tell the player's other devices from this one.
struct LocalCopy {
  std::string owner;  // the account whose record it is
  std::string data;
  std::string version;            // of the copy in the cloud from which it comes
  std::vector<std::string> sent;  // of own texts that the cloud may have taken without an answer
  FIELDS(owner, data, version, sent)

  /// Whether a copy in the cloud is an earlier state of this one.
  bool ComesFrom(const std::string& cloudVersion) const;
};

/// The records' files on this device. Each is written on another thread; the newest state always wins.
class LocalCopies : public engine::Living {
 public:
  LocalCopies(std::string folder, engine::Disk& disk);

  /// The copy as it was last written; empty when there is none. What is changed here about its versions is
  /// written along with the next text.
  LocalCopy& Get(const std::string& type);
  /// There was a copy, but it made no sense and was kept aside.
  bool IsLost(const std::string& type) { return Find(type).isLost; }

  /// False when the disk refuses; the next write tries again.
  engine::Task<bool> Write(std::string type, LocalCopy copy);
  /// The same before it returns.
  bool WriteAtOnce(const std::string& type, LocalCopy copy);

  /// A file is being written on another thread.
  bool IsWriting() const { return _writes > 0; }

  /// Keeps a text that cannot be read, and forgets the copy if it held it.
  void SetAside(const std::string& type, const std::string& text, const std::string& reason);

 private:
  struct Entry {
    Entry(const std::string& folder, const std::string& type, engine::Disk& disk)
        : file(folder, type + ".json", disk) {}
    LocalCopy copy;
    bool isLost = false;
    int newest = 0;  // counts the states

    std::mutex guard;  // of what follows
    engine::SafeFile file;
    int written = 0;
  };
  Entry& Find(const std::string& type);
  static bool Save(Entry& entry, const std::string& text, int state);

  std::string _folder;
  engine::Disk& _disk;
  std::map<std::string, std::shared_ptr<Entry>> _entries;
  int _writes = 0;
};

}  // namespace services
