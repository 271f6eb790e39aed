#include "game/core/view/ColorHelpers.h"

#include <cmath>

namespace quillmoor {

using engine::Colour;
using engine::Vector3;

namespace {

constexpr float kTurn = 360;

/// Returns hue, saturation and value, each from 0 to 1. The hue of grey is 0.
Vector3 ToHsv(const Colour& c) {
  const float most = std::max({c.r, c.g, c.b}), least = std::min({c.r, c.g, c.b}), span = most - least;
  if (most <= 0 || span <= 0) return {0, 0, most};
  float sector = 0;
  if (most == c.r) {
    sector = (c.g - c.b) / span;
  } else if (most == c.g) {
    sector = 2 + (c.b - c.r) / span;
  } else {
    sector = 4 + (c.r - c.g) / span;
  }
  return {(sector < 0 ? sector + 6 : sector) / 6, span / most, most};
}

Colour FromHsv(Vector3 hsv) {
  return ColorHelpers::HsvToColor(hsv.x * kTurn, hsv.y, hsv.z);
}

/// Normalizes an angle to the range from 0 up to, but without, 360 degrees.
float Normalized(float degrees) {
  const float rest = std::fmod(degrees, kTurn);
  return rest < 0 ? rest + kTurn : rest;
}

}  // namespace

Vector3 ColorHelpers::HsvToRgb(float h, float s, float v) {
  if (v <= 0) return Vector3(0);
  if (s <= 0 || !std::isfinite(h)) return Vector3(v);
  const float place = Normalized(h) / 60;
  const float part = place - std::floor(place);
  const float p = v * (1 - s), q = v * (1 - s * part), t = v * (1 - s * (1 - part));
  switch (static_cast<int>(place)) {
    case 1:
      return {q, v, p};
    case 2:
      return {p, v, t};
    case 3:
      return {p, q, v};
    case 4:
      return {t, p, v};
    case 5:
      return {v, p, q};
    default:
      return {v, t, p};
  }
}

Colour ColorHelpers::HsvToColor(float h, float s, float v) {
  const Vector3 rgb = HsvToRgb(h, s, v);
  return {rgb.r, rgb.g, rgb.b, 1};
}

Colour ColorHelpers::RenderAbove(const Colour& bottom, const Colour& top) {
  const auto mix = [&top](float below, float above) { return above * top.a + below * (1 - top.a); };
  return {mix(bottom.r, top.r), mix(bottom.g, top.g), mix(bottom.b, top.b), mix(bottom.a, top.a)};
}

Colour ColorHelpers::LerpHSV(const Colour& a, const Colour& b, float t) {
  t = std::clamp(t, 0.0f, 1.0f);
  const Vector3 from = ToHsv(a), to = ToHsv(b);
  float difference = Normalized((to.x - from.x) * kTurn);
  if (difference > kTurn / 2) difference -= kTurn;
  const Vector3 mixed = glm::mix(from, to, t);
  return HsvToColor(from.x * kTurn + t * difference, mixed.y, mixed.z);
}

Colour ColorHelpers::Scaled(const Colour& color, float saturation, float value) {
  const Vector3 hsv = ToHsv(color);
  return FromHsv({hsv.x, hsv.y * saturation, hsv.z * value});
}

Colour ColorHelpers::WithHue(const Colour& color, float hue) {
  const Vector3 hsv = ToHsv(color);
  return FromHsv({hue, hsv.y, hsv.z});
}

Colour ColorHelpers::WithSaturation(const Colour& color, float saturation) {
  const Vector3 hsv = ToHsv(color);
  return FromHsv({hsv.x, saturation, hsv.z});
}

Colour ColorHelpers::WithValue(const Colour& color, float value) {
  const Vector3 hsv = ToHsv(color);
  return FromHsv({hsv.x, hsv.y, value});
}

}  // namespace quillmoor
