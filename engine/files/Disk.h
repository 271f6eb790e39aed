#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// The few things that the game's files ask of a disk. What the disk refuses is thrown as
/// `std::system_error`. Tests put disks in its place that fill up, fail or forget what was not flushed.
class Disk {
 public:
  virtual ~Disk() = default;
  /// The device's own.
  static Disk& Device();

  /// A new file that only its owner can read or write, with the folders above it; never an existing one.
  virtual int Create(const std::string& path) = 0;
  /// Writes from the front of `bytes` and tells how many.
  virtual size_t Append(int file, std::string_view bytes) = 0;
  virtual void Flush(int file) = 0;
  virtual void Close(int file) noexcept = 0;
  /// Replaces a file that already has the new name.
  virtual void Rename(const std::string& from, const std::string& to) = 0;
  /// Makes new, changed and deleted names of the folder last.
  virtual void FlushFolder(const std::string& folder) = 0;
  /// Does nothing when there is no such file.
  virtual void Delete(const std::string& path) = 0;
  /// None when there is no such file.
  virtual std::optional<std::string> Read(const std::string& path) = 0;
  /// The names in a folder; none when there is no such folder.
  virtual std::vector<std::string> List(const std::string& folder) = 0;
};

}  // namespace engine
