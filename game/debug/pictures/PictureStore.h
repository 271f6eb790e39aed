#pragma once

#include <initializer_list>

namespace quillmoor {

/// A store for pictures of whatever is for sale, with ads beside it.
class PictureStore {
 public:
  /// These products, named without "quillmoor.", have long prices, which show whether there is room for them.
  static void Open(std::initializer_list<const char*> products);
};

}  // namespace quillmoor
