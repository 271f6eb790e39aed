#include "game/levels/format/CellKind.h"

#include <algorithm>
#include <array>

#include "engine/Format.h"

namespace quillmoor {

namespace {

using Colours = CellKind::Colours;
constexpr int kMaxLayers = 3, kMaxPairs = 9, kMaxBlocks = 60, kMaxSteps = 99, kMaxRockets = 5;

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
    CellKind{"Barrel", 1, kMaxLayers, Colours::One},
    CellKind{"Ice", 1, kMaxLayers, Colours::One},
    CellKind{"Pinata", 1, kMaxBlocks},
    CellKind{"Bomb", 1, kMaxSteps},
    CellKind{"Key", 1, kMaxPairs},
    CellKind{"Lock", 1, kMaxPairs},
    CellKind{"PipeUp", 1, kMaxBlocks, Colours::OneEach},
    CellKind{"PipeDown", 1, kMaxBlocks, Colours::OneEach},
    CellKind{"PipeLeft", 1, kMaxBlocks, Colours::OneEach},
    CellKind{"PipeRight", 1, kMaxBlocks, Colours::OneEach},
    CellKind{"PinUp"},
    CellKind{"PinDown"},
    CellKind{"PinLeft"},
    CellKind{"PinRight"},
    CellKind{"LineBlast"},
    CellKind{"LineBlastHorizontal"},
    CellKind{"LineBlastVertical"},
    CellKind{"Crane"},
    CellKind{"Propeller", 0, kMaxRockets},
    CellKind{"BarrelLineBlast", 1, kMaxLayers},
    CellKind{"BarrelCrane", 1, kMaxLayers},
    CellKind{"BarrelPropeller", 1, kMaxLayers},
    CellKind{"IceLineBlast", 1, kMaxLayers},
    CellKind{"IceCrane", 1, kMaxLayers},
    CellKind{"IcePropeller", 1, kMaxLayers},
};

}  // namespace

const CellKind* CellKind::Named(std::string_view name) {
  const auto found = std::ranges::find(kKinds, name, &CellKind::name);
  return found == kKinds.end() ? nullptr : &*found;
}

std::string CellKind::OfSymbol(char symbol) {
  switch (symbol) {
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
      return symbol >= '1' && symbol <= '9' ? engine::Format("BlockForcedColor{}", symbol) : std::string();
  }
}

std::vector<std::string_view> CellKind::Names() {
  std::vector<std::string_view> names;
  for (const CellKind& kind : kKinds) names.push_back(kind.name);
  return names;
}

}  // namespace quillmoor
