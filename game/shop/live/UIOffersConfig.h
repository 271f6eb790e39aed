#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/Fields.h"

namespace quillmoor {

/// The pictures that the publisher's offers can name, in `content/liveoffers/UIOffersConfig.json`. An offer
/// of another time may name one that this version lacks: then the list's "default" stands in for it.
class UIOffersConfig {
 public:
  struct SpriteEntry {
    std::string id, sprite;
    FIELDS(id, sprite)
  };
  using SpriteDictionary = std::vector<SpriteEntry>;

  // Ids in capital or small letters. Empty when even the "default" is missing.
  static std::string GetItemImageById(std::string_view id);
  static std::string GetPopupImageById(std::string_view id);
  static std::string GetBadgeIconById(std::string_view id);

  SpriteDictionary items, popups, badges;
  FIELDS(items, popups, badges)

 private:
  static const UIOffersConfig& Load();
};

}  // namespace quillmoor
