#pragma once

#include <cmath>
#include <string>

namespace quillmoor {

/// Extra blocks that a video adds to a won level. They count only for the race in which that level was won,
/// even if the video ends later.
struct VideoBlocks {
  std::string race;
  int blocks = 0;

  /// Returns the extra blocks that are needed to multiply a level's `blocks` by `multiplier`.
  static VideoBlocks Of(std::string race, int blocks, float multiplier) {
    const float all = std::ceil(static_cast<float>(blocks) * multiplier);
    return {std::move(race), static_cast<int>(all) - blocks};
  }
};

}  // namespace quillmoor
