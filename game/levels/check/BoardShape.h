#pragma once

#include <compare>
#include <string>

namespace quillmoor {

class MatrixLayout;

/// Shape of a board, used to find boards that look the same to players. Mirrored and recoloured boards have
/// the same shape.
class BoardShape {
 public:
  explicit BoardShape(const MatrixLayout& map);
  auto operator<=>(const BoardShape&) const = default;

 private:
  std::string _text;
};

}  // namespace quillmoor
