#pragma once

#include <filesystem>

namespace quillmoor {

/// Opens each screen in turn and saves it as a picture, for developers and for the eyes of a designer.
class Pictures {
 public:
  static int Save(const std::filesystem::path& folder);
};

}  // namespace quillmoor
