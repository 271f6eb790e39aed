#pragma once

#include <string>

namespace quillmoor {

/// Small values that only this device stores, in the same file as the player's records. Use them for the mark
/// that a reward was granted: it is saved atomically with the reward, while preferences would be saved later.
class DeviceValues {
 public:
  /// Returns an empty string if there is no such value.
  static std::string Read(const std::string& name);
  /// Saves a value together with the records that are written next.
  static void Keep(const std::string& name, const std::string& text);
  /// Saves a value at once, for cases in which no reward is granted.
  static void KeepAtOnce(const std::string& name, const std::string& text);
};

}  // namespace quillmoor
