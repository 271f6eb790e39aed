#pragma once

#include <string>

namespace quillmoor {

/// Short notes that this device keeps together with the player's records. One reaches the disk in the same
/// moment as what was paid with it; the preferences follow only later.
class DeviceNotes {
 public:
  /// Empty when there is none.
  static std::string Read(const std::string& name);
  /// It is written with the records.
  static void Keep(const std::string& name, const std::string& text);
  /// For a note that no payment goes along with.
  static void KeepAtOnce(const std::string& name, const std::string& text);
};

}  // namespace quillmoor
