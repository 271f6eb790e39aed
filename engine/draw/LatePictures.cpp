#include "engine/draw/LatePictures.h"

#include <algorithm>

namespace engine {

Picture Shrunk(const Picture& from, int width, int height) {
  Picture to{width, height, std::vector<uint8_t>(size_t{4} * width * height)};
  const float stepX = static_cast<float>(from.width) / width,
              stepY = static_cast<float>(from.height) / height;
  std::vector<float> row(size_t{4} * from.width);
  for (int y = 0; y < height; ++y) {
    const float top = y * stepY, bottom = std::min(top + stepY, static_cast<float>(from.height));
    std::fill(row.begin(), row.end(), 0.0f);
    for (int line = static_cast<int>(top); line < bottom; ++line) {
      const float share = (std::min(bottom, line + 1.0f) - std::max(top, static_cast<float>(line))) / stepY;
      const uint8_t* points = &from.points[size_t{4} * from.width * line];
      for (size_t i = 0; i < row.size(); ++i) row[i] += share * points[i];
    }
    for (int x = 0; x < width; ++x) {
      const float left = x * stepX, right = std::min(left + stepX, static_cast<float>(from.width));
      float sum[4] = {0.5f, 0.5f, 0.5f, 0.5f};
      for (int column = static_cast<int>(left); column < right; ++column) {
        const float share =
            (std::min(right, column + 1.0f) - std::max(left, static_cast<float>(column))) / stepX;
        for (int channel = 0; channel < 4; ++channel)
          sum[channel] += share * row[size_t{4} * column + channel];
      }
      for (int channel = 0; channel < 4; ++channel)
        to.points[(size_t{4} * width * y) + size_t{4} * x + channel] =
            static_cast<uint8_t>(std::min(sum[channel], 255.0f));
    }
  }
  return to;
}

LatePictures& LatePictures::Current() {
  static LatePictures current;
  return current;
}

const PictureAtlas::Piece* LatePictures::Find(std::string_view name) {
  auto cell = std::ranges::find(_cells, name, &Cell::name);
  if (cell == _cells.end()) {
    const auto file = findFile && !name.empty() ? findFile(name) : std::nullopt;
    if (!file) return nullptr;
    cell = std::ranges::min_element(_cells, {}, &Cell::lastSeen);
    cell->name = name;
    Read(*file, static_cast<size_t>(cell - _cells.begin()));
  }
  cell->lastSeen = ++_seen;
  return &cell->piece;
}

void LatePictures::Read(const std::filesystem::path& file, size_t index) {
  Picture picture = Picture::Load(file).value_or(Picture::Placeholder());
  const Vector2 size(picture.width, picture.height);
  picture.Premultiply();
  constexpr int kLongest = kStep - 2 * kRim;
  const float share = std::min(1.0f, kLongest / std::max(size.x, size.y));
  const glm::ivec2 shown = glm::max(glm::ivec2(size * share), glm::ivec2(1));
  if (share < 1) picture = Shrunk(picture, shown.x, shown.y);

  // The whole cell is sent, so that nothing of the former picture stays.
  Picture cell{kStep, kStep, std::vector<uint8_t>(size_t{4} * kStep * kStep)};
  for (int line = 0; line < shown.y; ++line) {
    const auto from = picture.points.begin() + size_t{4} * shown.x * line;
    std::copy_n(from, size_t{4} * shown.x, cell.points.begin() + size_t{4} * ((line + kRim) * kStep + kRim));
  }
  const int x = static_cast<int>(index) % kRow * kStep, y = static_cast<int>(index) / kRow * kStep;
  const Vector2 left(x + kRim, kSize - y - kRim - shown.y);
  _cells[index].piece = {kPage, {left / float{kSize}, (left + Vector2(shown)) / float{kSize}}, size};
  _changes.push_back({x, y, WithSmallerCopies(std::move(cell), kLevels)});
}

}  // namespace engine
