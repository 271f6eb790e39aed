#pragma once

#include <cstdint>
#include <vector>

#include "engine/Maths.h"

namespace engine {

/// One texture full of letters, one byte a pixel, the bottom row first.
struct LetterPage {
  /// The pixels from `left`, `bottom` up to but without `right`, `top`.
  struct Region {
    int left = 0, bottom = 0, right = 0, top = 0;
    bool IsEmpty() const { return right <= left || top <= bottom; }
  };

  std::vector<uint8_t> pixels;
  Region changed;  // what the graphics card does not have yet; whoever uploads it empties the region
};

/// All letters in use, as distance fields. The renderer uploads the changed region of each page before it
/// draws, and reads a letter's quad as follows, where `texture.min` belongs to the quad's bottom left corner:
///
///   scale    = quad.size.x / ((quad.texture.max.x - quad.texture.min.x) * LetterPages::Size)
///   distance = (texel - 0.5) * 2 * LetterPages::Margin * scale + quad.thickness      // in pixels, above 0:
///   inside covered  = clamp(0.5 + distance / max(1, quad.softness), 0, 1)
///
/// Outlines and shadows arrive as quads of their own with more `thickness`, so `edge` is 0 for letters.
struct LetterPages {
  static constexpr int Size = 2048;      // width and height of each page
  static constexpr int LetterSize = 64;  // the type size that the fields are made from
  static constexpr int Margin = 10;      // room around each letter, and the distance at which a field ends

  std::vector<LetterPage> pages;
  uint32_t drops =
      0;  // grows when a letter gives up its place: quads kept from earlier frames are then stale
};

}  // namespace engine
