#pragma once

namespace quillmoor {

/// The pack for new players, which everybody can buy once.
class StarterPack {
 public:
  static constexpr const char* kProductId = "quillmoor.starter";
  static bool IsBought();
  static void SetBought();
};

}  // namespace quillmoor
