#pragma once

#include <initializer_list>

namespace quillmoor {

/// Fake store and fake ads for screenshots of offers.
class PictureStore {
 public:
  /// Opens the store. `products`, ids without "quillmoor.", get long prices, to check that these fit.
  static void Open(std::initializer_list<const char*> products);
};

}  // namespace quillmoor
