#include "engine/files/PrivateFile.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

namespace engine {

std::ofstream OpenPrivateFile(const std::string& path, std::ios::openmode how) {
  constexpr mode_t kOwner = S_IRUSR | S_IWUSR;
  const int file = ::open(path.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, kOwner);
  if (file >= 0) {
    ::fchmod(file, kOwner);
    ::close(file);
  }
  return std::ofstream(path, how);
}

}  // namespace engine
