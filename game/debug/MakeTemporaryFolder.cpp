#include "game/debug/SpareFolder.h"

#include <cstdlib>
#include <stdexcept>

namespace quillmoor {

std::string MakeSpareFolder(const std::filesystem::path& place) {
  std::string folder = (place / "quillmoor-XXXXXX").string();
  if (!mkdtemp(folder.data())) throw std::runtime_error("There is no room for a saved game in " + folder);
  return folder;
}

}  // namespace quillmoor
