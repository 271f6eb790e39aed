#pragma once

#include <map>
#include <utility>

#include "engine/draw/LetterPages.h"
#include "engine/text/DistanceField.h"
#include "engine/text/Font.h"

namespace engine {

/// Keeps a distance field of each letter in use. When its pages are full, the letters that were not seen for
/// the longest time give up their places.
class LetterAtlas {
 public:
  static constexpr int LetterSize = 64;  // the type size that the fields are made from

  struct Letter {
    Rect field;  // what the field covers, as a share of the type size from the letter's place
    Rect ink;    // the same without the room around it
    Rect texture;
    uint8_t page = 0;
  };

  /// So many pages are filled before letters give up their places. More are made only if one frame needs
  /// them.
  explicit LetterAtlas(size_t pages = 6) : _usualPages(pages) {}

  /// Letters that were found since the last call keep their places.
  void BeginFrame() { ++_frame; }

  /// None for letters without ink, and when not even the last page has room.
  const Letter* Find(Font& font, uint32_t glyph);

  LetterPages& Pages() { return _pages; }
  uint32_t Drops() const { return _drops; }

 private:
  using Key = std::pair<const Font*, uint32_t>;
  struct Entry {
    Letter letter;
    uint32_t seen = 0;
    bool hasPlace = false;
  };
  struct Slot {  // a part of a shelf, with a letter or free
    int left = 0, width = 0;
    std::optional<Key> owner;
  };
  struct Shelf {
    size_t page = 0;
    int top = 0, height = 0;
    std::vector<Slot> slots;
  };
  struct Place {
    size_t page = 0;
    int left = 0, top = 0;
  };

  void Make(Font& font, uint32_t glyph, const Key& key, Entry& entry);
  std::optional<Place> Reserve(int width, int height, const Key& key);
  std::optional<Place> TakeFree(int width, int height, const Key& key);
  std::optional<Place> TakeNewShelf(int width, int height, const Key& key);
  std::optional<Place> TakeFromLongestUnused(int width, int height, const Key& key);
  Place Take(Shelf& shelf, size_t first, size_t count, int width, const Key& key);
  uint32_t LastSeen(const Slot& slot) const;

  size_t _usualPages;
  uint32_t _frame = 1, _drops = 0;
  std::map<Key, Entry> _letters;
  std::vector<Shelf> _shelves;
  std::vector<int> _heights;  // how far each page is filled with shelves
  LetterPages _pages;
  DistanceField _distances;
  std::vector<uint8_t> _picture, _field;
};

}  // namespace engine
