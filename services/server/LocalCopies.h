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
  std::vector<std::string> sent;  // the versions of own texts that the cloud may have taken unanswered
  FIELDS(owner, data, version, sent)

  void NoteSent(const std::string& text);
  /// Whether a copy in the cloud is an earlier state of this one.
  bool ComesFrom(const std::string& cloudVersion) const;
};

/// The records on this device, a line for each in one file: a purchase changes several, and a game that is
/// killed must not keep the coins of one and the goods of the other. One damaged line costs one record only.
class LocalCopies : public engine::Living {
 public:
  LocalCopies(std::string folder, engine::Disk& disk);

  /// An empty one when there is none. What changes here is written with the next `Save`.
  LocalCopy& Get(const std::string& type) { return _copies[type]; }
  void Put(const std::string& type, LocalCopy copy);
  /// There was a copy, but it made no sense and was kept aside.
  bool IsLost(const std::string& type) const;

  /// Writes all copies as they are now, on another thread. False when the disk refuses.
  engine::Task<bool> Save();
  /// The same before it returns.
  bool SaveAtOnce();
  bool IsSaving() const { return _saves > 0; }

  /// Keeps a text that cannot be read, and forgets the copy if it held it.
  void SetAside(const std::string& type, const std::string& text, const std::string& reason);

 private:
  /// What the threads share.
  struct Page {
    explicit Page(engine::SafeFile f) : file(std::move(f)) {}
    bool Write(int state);

    std::mutex guard;
    std::string newest;  // the text, and a count of its states
    int newestState = 0;

    std::mutex fileGuard;
    engine::SafeFile file;
    int writtenState = 0;
    std::string problem;  // of the latest write
  };
  void Read();
  int TurnPage();

  std::string _folder;
  engine::Disk& _disk;
  std::map<std::string, LocalCopy> _copies;
  std::map<std::string, bool> _lost;
  bool _hasDamagedLine = false;  // whose record nobody knows
  std::shared_ptr<Page> _page;
  int _saves = 0;
};

}  // namespace services
