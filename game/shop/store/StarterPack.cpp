#include "game/shop/store/StarterPack.h"

#include "game/core/SavedFiles.h"

namespace quillmoor {

namespace {
constexpr const char* kBought = "start purchased";
}

bool StarterPack::IsBought() {
  return SavedFiles::Preferences().GetInt(kBought) != 0;
}

void StarterPack::SetBought() {
  SavedFiles::Preferences().SetInt(kBought, 1);
  SavedFiles::Preferences().Save();
}

}  // namespace quillmoor
