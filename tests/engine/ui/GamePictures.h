#pragma once

#include "engine/ui/Interface.h"

namespace engine {

/// Returns the game's images for the interface of a test. Reading them takes longer than most tests, so they
/// are read only once, and scaled down, because tests need only their original sizes.
inline PictureAtlas GamePictures() {
  static const PictureAtlas pictures = [] {
    PictureAtlas all(Interface::FindPictures(32));
    all.TakePages();
    return all;
  }();
  return pictures;
}

}  // namespace engine
