#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/draw/Picture.h"

namespace engine {

/// All pictures of the interface on a few pages, so that any number of them is drawn in one go.
class PictureAtlas {
 public:
  static constexpr int kSize = 1024;  // width and height of a page, in points

  struct Source {
    std::string name;
    std::filesystem::path file;
    int longest = 512;  // a larger picture is shrunk until its longer side has so many points
    float share = 1;    // of its own size that the screen can show
  };
  /// Where a picture lies: `page` and `texture` go into a quad as they are.
  struct Piece {
    uint8_t page = 0;
    Rect texture;
    Vector2 size{0};  // of the picture as it was drawn, in points
  };

  PictureAtlas() = default;
  explicit PictureAtlas(const std::vector<Source>& sources);
  explicit PictureAtlas(BinaryReader& file);

  void Write(BinaryWriter& file) const;

  /// A name that is unknown gives a placeholder.
  const Piece& Find(std::string_view name) const;
  bool Has(std::string_view name) const;
  /// False when a placeholder stands in for a picture that could not be read.
  bool IsComplete() const { return _isComplete; }

  /// The pages, their colours multiplied by their opacity. The graphics card takes them over.
  std::vector<PictureLevels> TakePages() { return std::exchange(_pages, {}); }

 private:
  std::map<std::string, Piece, std::less<>> _pieces;
  std::vector<PictureLevels> _pages;
  bool _isComplete = true;
};

}  // namespace engine
