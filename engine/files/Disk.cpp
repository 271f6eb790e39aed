#include "engine/files/Disk.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <filesystem>
#include <system_error>

namespace engine {

namespace {

/// Calls a system function, and repeats it if a signal interrupts it. Throws if it fails; `what` names the
/// operation.
template <class Call>
auto Checked(const char* what, Call call) {
  while (true) {
    const auto result = call();
    if (result >= 0) return result;
    if (errno != EINTR) throw std::system_error(errno, std::generic_category(), what);
  }
}

struct OpenFile {
  explicit OpenFile(int opened) : file(opened) {}
  OpenFile(const OpenFile&) = delete;
  ~OpenFile() { ::close(file); }
  const int file;
};

class DeviceDisk : public Disk {
 public:
  int Create(const std::string& path) override {
    const auto create = [&path] {
      return ::open(path.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, S_IRUSR | S_IWUSR);
    };
    const int file = create();
    if (file >= 0) return file;
    if (errno == ENOENT) MakeFolder(std::filesystem::absolute(path).parent_path());
    return Checked("create", create);
  }

  size_t Append(int file, std::string_view bytes) override {
    return Checked("write", [&] { return ::write(file, bytes.data(), bytes.size()); });
  }

  void Flush(int file) override {
    Checked("flush", [file] { return ::fsync(file); });
  }

  void Close(int file) noexcept override { ::close(file); }

  void Rename(const std::string& from, const std::string& to) override {
    Checked("rename", [&] { return std::rename(from.c_str(), to.c_str()); });
  }

  void FlushFolder(const std::string& folder) override {
    const OpenFile open(Checked("open folder", [&] { return ::open(folder.c_str(), O_RDONLY | O_CLOEXEC); }));
    Flush(open.file);
  }

  void Delete(const std::string& path) override {
    Checked("delete", [&] { return ::unlink(path.c_str()) == 0 || errno == ENOENT ? 0 : -1; });
  }

  std::optional<std::string> Read(const std::string& path) override {
    // Open without blocking: if the path were a pipe, the game would hang.
    const auto open = [&] { return ::open(path.c_str(), O_RDONLY | O_NONBLOCK | O_CLOEXEC); };
    const int file = open();
    if (file < 0 && errno == ENOENT) return std::nullopt;
    const OpenFile opened(file < 0 ? Checked("open", open) : file);
    struct stat status {};
    Checked("look at", [&] { return ::fstat(opened.file, &status); });
    if (!S_ISREG(status.st_mode)) throw std::system_error(EINVAL, std::generic_category(), "read");
    std::string content(static_cast<size_t>(status.st_size), '\0');
    size_t length = 0;
    while (length < content.size()) {
      const auto count = Checked(
          "read", [&] { return ::read(opened.file, content.data() + length, content.size() - length); });
      if (count == 0) break;
      length += static_cast<size_t>(count);
    }
    content.resize(length);
    return content;
  }

  std::vector<std::string> List(const std::string& folder) override {
    std::vector<std::string> names;
    std::error_code problem;
    for (const auto& entry : std::filesystem::directory_iterator(folder, problem)) {
      names.push_back(entry.path().filename());
    }
    return names;
  }

 private:
  void MakeFolder(const std::filesystem::path& folder) {
    if (std::filesystem::exists(folder)) return;
    MakeFolder(folder.parent_path());
    std::filesystem::create_directory(folder);
    FlushFolder(folder.parent_path());
  }
};

}  // namespace

Disk& Disk::Device() {
  static DeviceDisk disk;
  return disk;
}

}  // namespace engine
