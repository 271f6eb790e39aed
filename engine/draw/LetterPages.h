#pragma once

#include <algorithm>
#include <cstdint>
#include <vector>

#include "engine/Maths.h"

namespace engine {

/// The letters that the text has drawn so far, as distance fields on pages of one size. The text fills them
/// and marks what changed; the renderer sends that part and clears the mark.
struct LetterPages {
  static constexpr int kSize = 1024;    // width and height of a page, in points
  static constexpr float kSpread = 10;  // 0 lies this many points outside the outline, 255 as many inside

  struct Area {
    int left = kSize, top = kSize, right = 0, bottom = 0;  // right and bottom are the first points outside

    bool IsEmpty() const { return left >= right || top >= bottom; }
    void Add(const Area& other) {
      left = std::min(left, other.left), top = std::min(top, other.top);
      right = std::max(right, other.right), bottom = std::max(bottom, other.bottom);
    }
  };
  /// What a quad wants as its `texture` to show this area.
  static Rect TextureOf(const Area& area) {
    const float point = 1.0f / kSize;
    return {{area.left * point, 1 - area.bottom * point}, {area.right * point, 1 - area.top * point}};
  }

  /// The top row comes first.
  struct Page {
    std::vector<uint8_t> points = std::vector<uint8_t>(size_t{kSize} * kSize);
    Area changed;
  };

  std::vector<Page> pages;
};

}  // namespace engine
