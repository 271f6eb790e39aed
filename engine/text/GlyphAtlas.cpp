#include "engine/text/GlyphAtlas.h"

#include <cmath>

namespace engine {

namespace {
constexpr int Margin = int(GlyphPages::kSpread);
constexpr int Gap = 1;             // so that neighbours are not visible when a character is drawn smaller
constexpr int ShelfStep = 8;       // characters of similar height are placed on the same shelf
constexpr size_t MostPages = 255;  // because a quad stores its page in one byte
}  // namespace

const GlyphAtlas::Letter* GlyphAtlas::Find(Font& font, uint32_t glyph) {
  const Key key{&font, glyph};
  Entry& entry = _letters[key];
  if (!entry.hasPlace) Make(font, glyph, key, entry);
  entry.seen = _frame;
  return entry.hasPlace ? &entry.letter : nullptr;
}

void GlyphAtlas::Make(Font& font, uint32_t glyph, const Key& key, Entry& entry) {
  const Rect ink = font.Ink(glyph);
  const Vector2 from = glm::floor(ink.min * float(LetterSize)) - float(Margin);
  const Vector2 to = glm::ceil(ink.max * float(LetterSize)) + float(Margin);
  const int width = int(to.x - from.x), height = int(to.y - from.y);
  const bool hasInk = ink.max.x > ink.min.x && ink.max.y > ink.min.y;
  if (!hasInk || width + Gap > GlyphPages::kSize || height + Gap > GlyphPages::kSize) return;

  const auto place = Reserve(width + Gap, height + Gap, key);
  if (!place) return;
  _picture.assign(size_t(width) * height, 0);
  font.Paint(glyph, LetterSize, -from, width, height, _picture.data());
  _distances.Make(_picture, width, height, GlyphPages::kSpread, _field);

  auto& page = _pages.pages[place->page];
  for (int y = 0; y < height + Gap; ++y) {
    uint8_t* row = &page.points[size_t(place->top + y) * GlyphPages::kSize + place->left];
    std::fill_n(row, width + Gap, uint8_t(0));
    if (y < height) std::copy_n(&_field[size_t(y) * width], width, row);
  }
  const GlyphPages::Area area{place->left, place->top, place->left + width, place->top + height};
  page.changed.Add({area.left, area.top, area.right + Gap, area.bottom + Gap});
  entry.letter = {{from / float(LetterSize), to / float(LetterSize)},
                  ink,
                  GlyphPages::TextureOf(area),
                  uint8_t(place->page)};
  entry.hasPlace = true;
}

std::optional<GlyphAtlas::Place> GlyphAtlas::Reserve(int width, int height, const Key& key) {
  if (const auto place = PlaceInFreeSlot(width, height, key)) return place;
  if (const auto place = PlaceOnNewShelf(width, height, key)) return place;
  if (_pages.pages.size() >= _usualPages) {
    if (const auto place = ReplaceLeastRecentlyUsed(width, height, key)) return place;
  }
  if (_pages.pages.size() >= MostPages) return {};
  _pages.pages.emplace_back();
  _heights.push_back(0);
  return PlaceOnNewShelf(width, height, key);
}

std::optional<GlyphAtlas::Place> GlyphAtlas::PlaceInFreeSlot(int width, int height, const Key& key) {
  for (Shelf& shelf : _shelves) {
    if (shelf.height < height || shelf.height >= height + ShelfStep) continue;
    for (size_t i = 0; i < shelf.slots.size(); ++i) {
      if (!shelf.slots[i].owner && shelf.slots[i].width >= width) return Take(shelf, i, 1, width, key);
    }
  }
  return {};
}

std::optional<GlyphAtlas::Place> GlyphAtlas::PlaceOnNewShelf(int width, int height, const Key& key) {
  const int shelfHeight = std::min((height + ShelfStep - 1) / ShelfStep * ShelfStep, GlyphPages::kSize);
  for (size_t page = 0; page < _heights.size(); ++page) {
    if (_heights[page] + shelfHeight > GlyphPages::kSize) continue;
    _shelves.push_back({page, _heights[page], shelfHeight, {{0, GlyphPages::kSize, {}}}});
    _heights[page] += shelfHeight;
    return Take(_shelves.back(), 0, 1, width, key);
  }
  return {};
}

/// Replaces the least recently used characters: neighbours that together make enough room.
std::optional<GlyphAtlas::Place> GlyphAtlas::ReplaceLeastRecentlyUsed(int width, int height, const Key& key) {
  Shelf* best = nullptr;
  size_t bestFirst = 0, bestCount = 0;
  uint32_t bestSeen = _frame;
  for (Shelf& shelf : _shelves) {
    if (shelf.height < height) continue;
    for (size_t first = 0; first < shelf.slots.size(); ++first) {
      int room = 0;
      uint32_t seen = 0;
      size_t end = first;
      while (end < shelf.slots.size() && room < width) {
        seen = std::max(seen, LastSeen(shelf.slots[end]));
        room += shelf.slots[end++].width;
      }
      if (room < width) break;
      if (seen < bestSeen) best = &shelf, bestFirst = first, bestCount = end - first, bestSeen = seen;
    }
  }
  if (!best) return {};
  ++_drops;
  return Take(*best, bestFirst, bestCount, width, key);
}

uint32_t GlyphAtlas::LastSeen(const Slot& slot) const {
  return slot.owner ? _letters.at(*slot.owner).seen : 0;
}

/// Places a character at the left of `count` neighbouring slots, and leaves the rest free. Characters that
/// were there are dropped.
GlyphAtlas::Place GlyphAtlas::Take(Shelf& shelf, size_t first, size_t count, int width, const Key& key) {
  int room = 0;
  for (size_t i = first; i < first + count; ++i) {
    if (shelf.slots[i].owner) _letters.erase(*shelf.slots[i].owner);
    room += shelf.slots[i].width;
  }
  const int left = shelf.slots[first].left;
  shelf.slots.erase(shelf.slots.begin() + first, shelf.slots.begin() + first + count);
  if (room > width) shelf.slots.insert(shelf.slots.begin() + first, {left + width, room - width, {}});
  shelf.slots.insert(shelf.slots.begin() + first, {left, width, key});
  return {shelf.page, left, shelf.top};
}

}  // namespace engine
