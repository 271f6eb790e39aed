#include "game/core/view/Colors.h"

#include <bit>

#include "engine/content/TextParsing.h"

namespace quillmoor {

using namespace engine;

COMPONENT(Colors, Component, premiumColor, _colorsOld, _colorNames)

namespace {

constexpr int32_t kAll = (1 << Colors::BlockColorsAmount) - 1;

constexpr int32_t Bits(BlockColor color) {
  return static_cast<int32_t>(color) & kAll;
}

}  // namespace

void Colors::Awake() {
  SingletonBehaviour::Awake();
  if (_colorsOld.empty() || _colorNames.empty()) {
    Log::Error("Colors array is null");
  } else if (_colorsOld.size() != _colorNames.size()) {
    Log::Error("Colors array and color names array have different lengths");
  } else if (GetAmountOfColors() != BlockColorsAmount) {
    Log::Error("Colors array and colors enum have different lengths");
  }
}

Colour Colors::GetColor(int index) const {
  return index >= 0 && index < std::ssize(_colorsOld) ? _colorsOld[index] : Colour{1, 1, 1, 1};
}

Colour Colors::GetColor(BlockColor color, Colour defaultColor) const {
  const int index = GetColorIndex(color);
  return index < 0 ? defaultColor : GetColor(index);
}

std::string Colors::GetColorName(int index) const {
  return index >= 0 && index < std::ssize(_colorNames) ? _colorNames[index] : "Unknown";
}

std::string Colors::GetColorName(BlockColor color) const {
  if (color == BlockColor::None) return "Unknown";
  return Joined(GetColorsAsList(color), " | ",
                [this](BlockColor one) { return GetColorName(GetColorIndex(one)); });
}

BlockColor Colors::GetColorEnum(int index) {
  return index >= 0 && index < BlockColorsAmount ? static_cast<BlockColor>(1 << index) : BlockColor::None;
}

int Colors::GetColorIndex(BlockColor color) {
  return Bits(color) == 0 ? -1 : std::countr_zero(static_cast<uint32_t>(Bits(color)));
}

BlockColor Colors::GetAllBlockColorsUpTo(int index) {
  return static_cast<BlockColor>((1 << std::clamp(index + 1, 0, BlockColorsAmount)) - 1);
}

int Colors::CountColors(BlockColor colors) {
  return std::popcount(static_cast<uint32_t>(Bits(colors)));
}

std::vector<BlockColor> Colors::GetColorsAsList(BlockColor color) {
  std::vector<BlockColor> colors;
  for (int index = 0; index < BlockColorsAmount; ++index) {
    if ((color & GetColorEnum(index)) != BlockColor::None) colors.push_back(GetColorEnum(index));
  }
  return colors;
}

Colour Colors::MakePale(Colour color, float saturationFactor) {
  // The brightest component stays, so that the colour keeps its brightness; the others move towards it.
  const float value = std::max({color.r, color.g, color.b});
  const auto pale = [&](float part) { return value - (value - part) * saturationFactor; };
  return {pale(color.r), pale(color.g), pale(color.b), 1};
}

BlockColor Colors::GetNextColor(BlockColor currentColor, BlockColor disallowedColors, int colorsCap) {
  if (disallowedColors == GetAllBlockColorsUpTo(colorsCap - 1)) {
    Log::Error("All colors are disallowed.");
    return currentColor;
  }
  const int32_t allowed = Bits(GetAllBlockColorsUpTo(colorsCap - 1)) & ~Bits(disallowedColors);
  if (allowed == 0) return currentColor;
  const int current = GetColorIndex(currentColor);
  const int32_t after = current < 0 ? 0 : allowed & ~((2 << current) - 1);
  const int32_t rest = after == 0 ? allowed : after;
  return static_cast<BlockColor>(rest & -rest);
}

}  // namespace quillmoor
