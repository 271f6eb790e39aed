#pragma once

#include <array>
#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/PictureAtlas.h"

namespace engine {

/// In a smaller size: each new point is the mean of the area that it covers. Clear points count for nothing,
/// because colours are multiplied by their opacity already.
Picture Shrunk(const Picture& from, int width, int height);

/// Pictures that are too many for the atlas, such as hats. Each is read when it is first seen. They share a
/// few pages, one for small pictures and the others for large ones, where the one that was out of sight for
/// the longest gives way: so their number costs no memory.
class LatePictures {
 public:
  /// The ones of the running game.
  static LatePictures& Current();

  static constexpr uint8_t kPage = 255;  // the next ones count down
  static constexpr int kPages = 4, kSize = 1024, kLevels = 3;
  static constexpr bool IsLate(uint8_t page) { return page > kPage - kPages; }

  /// The file of a name; none when there is no such picture.
  std::function<std::optional<std::filesystem::path>(std::string_view)> findFile;

  /// Null when there is no such picture.
  const PictureAtlas::Piece* Find(std::string_view name);
  bool Has(std::string_view name) const { return findFile && findFile(name); }

  /// For a graphics card that has none of them.
  void StartAnew() { _cells = {}, _changes.clear(); }

  /// What the graphics card does not have yet, by the places on the pages.
  struct Change {
    int page, x, y;  // counted from 0
    PictureLevels levels;
  };
  std::vector<Change> TakeChanges() { return std::exchange(_changes, {}); }

 private:
  // Clear rims keep neighbours apart in the smaller copies, too.
  static constexpr int kRim = 4;
  struct Grid {
    int row, step;  // cells side by side, and how wide each is
    int Cells() const { return row * row; }
  };
  static constexpr Grid kSmall{6, 168}, kLarge{2, 512};
  static constexpr int kCells = kSmall.row * kSmall.row + (kPages - 1) * kLarge.row * kLarge.row;
  struct Cell {
    std::string name;
    PictureAtlas::Piece piece;
    uint64_t lastSeen = 0;
  };
  static bool IsOlder(const Cell& a, const Cell& b) { return a.lastSeen < b.lastSeen; }
  Cell& Read(const std::filesystem::path& file);
  void Put(const Picture& picture, int index);

  std::array<Cell, kCells> _cells;  // the small ones first
  std::vector<Change> _changes;
  uint64_t _seen = 0;
};

}  // namespace engine
