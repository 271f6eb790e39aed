#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "engine/draw/PictureAtlas.h"
#include "engine/files/SafeFile.h"

namespace engine {

/// All pictures in the form and size in which the graphics card of this screen wants them. Unpacking and
/// shrinking them would be much of the time until the first frame, so the result is kept in a file until one
/// of them changes.
struct PreparedPictures {
  struct Wanted {
    std::vector<PictureAtlas::Source> pictures;
    std::filesystem::path faces;  // none when empty
    int largestFaces = 1024;      // their width and height at most, in points

    /// Changes with every picture.
    std::string Stamp() const;
  };

  PictureAtlas atlas;
  PictureLevels faces;

  static PreparedPictures Make(const Wanted& wanted);
  static PreparedPictures Load(const Wanted& wanted, SafeFile file);
};

}  // namespace engine
