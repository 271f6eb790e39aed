#include "game/debug/MakeTemporaryFolder.h"

#include <cstdlib>
#include <stdexcept>

namespace quillmoor {

std::string MakeTemporaryFolder(const std::filesystem::path& place) {
  std::string folder = (place / "quillmoor-XXXXXX").string();
  if (!mkdtemp(folder.data())) throw std::runtime_error("Cannot create the temporary folder " + folder);
  return folder;
}

}  // namespace quillmoor
