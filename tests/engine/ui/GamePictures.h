#pragma once

#include "engine/ui/Interface.h"

namespace engine {

/// The game's pictures for a test's interface. Reading them takes longer than most tests, so it happens once,
/// and they are small, because nobody sees them.
inline PictureAtlas GamePictures() {
  static const PictureAtlas pictures = [] {
    PictureAtlas all(Interface::FindPictures(32));
    all.TakePages();
    return all;
  }();
  return pictures;
}

}  // namespace engine
