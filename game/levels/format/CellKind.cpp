#include "game/levels/format/CellKind.h"

#include <algorithm>
#include <array>

#include "engine/Format.h"

namespace quillmoor {

namespace {

using Colours = CellKind::Colours;
constexpr int kMostLayers = 3, kMostPairs = 9, kMostBlocks = 60, kMostSteps = 99, kMostRockets = 5;

constexpr std::array kKinds = {
    CellKind{"Empty"},
    CellKind{"Wall"},
    CellKind{"Exit"},
    CellKind{"Block"},
    CellKind{"BlockForcedColor1"},
    CellKind{"BlockForcedColor2"},
    CellKind{"BlockForcedColor3"},
    CellKind{"BlockForcedColor4"},
    CellKind{"BlockForcedColor5"},
    CellKind{"BlockForcedColor6"},
    CellKind{"BlockForcedColor7"},
    CellKind{"BlockForcedColor8"},
    CellKind{"BlockForcedColor9"},
    CellKind{"BlockForcedColor10"},
    CellKind{"BlockGlued", 0, 0, Colours::One},
    CellKind{"BlockTarget"},
    CellKind{"Box"},
    CellKind{"Barrel", 1, kMostLayers, Colours::One},
    CellKind{"Ice", 1, kMostLayers, Colours::One},
    CellKind{"Pinata", 1, kMostBlocks},
    CellKind{"Bomb", 1, kMostSteps},
    CellKind{"Key", 1, kMostPairs},
    CellKind{"Lock", 1, kMostPairs},
    CellKind{"PipeUp", 1, kMostBlocks, Colours::OneEach},
    CellKind{"PipeDown", 1, kMostBlocks, Colours::OneEach},
    CellKind{"PipeLeft", 1, kMostBlocks, Colours::OneEach},
    CellKind{"PipeRight", 1, kMostBlocks, Colours::OneEach},
    CellKind{"PinUp"},
    CellKind{"PinDown"},
    CellKind{"PinLeft"},
    CellKind{"PinRight"},
    CellKind{"LineBlast"},
    CellKind{"LineBlastHorizontal"},
    CellKind{"LineBlastVertical"},
    CellKind{"Crane"},
    CellKind{"Propeller", 0, kMostRockets},
    CellKind{"BarrelLineBlast", 1, kMostLayers},
    CellKind{"BarrelCrane", 1, kMostLayers},
    CellKind{"BarrelPropeller", 1, kMostLayers},
    CellKind{"IceLineBlast", 1, kMostLayers},
    CellKind{"IceCrane", 1, kMostLayers},
    CellKind{"IcePropeller", 1, kMostLayers},
};

}  // namespace

const CellKind* CellKind::Named(std::string_view name) {
  const auto found = std::ranges::find(kKinds, name, &CellKind::name);
  return found == kKinds.end() ? nullptr : &*found;
}

std::string CellKind::OfSign(char sign) {
  switch (sign) {
    case '.':
      return "Empty";
    case '#':
      return "Wall";
    case 'E':
      return "Exit";
    case 'o':
      return "Block";
    case 'g':
      return "BlockGlued";
    case 'x':
      return "Box";
    case '0':
      return "BlockForcedColor10";
    default:
      return sign >= '1' && sign <= '9' ? engine::Format("BlockForcedColor{}", sign) : std::string();
  }
}

std::vector<std::string_view> CellKind::Names() {
  std::vector<std::string_view> names;
  for (const CellKind& kind : kKinds) names.push_back(kind.name);
  return names;
}

}  // namespace quillmoor
