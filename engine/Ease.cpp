#include "engine/Ease.h"

#include <array>
#include <cmath>
#include <numbers>

namespace engine {

namespace {

constexpr float kPi = std::numbers::pi_v<float>;
constexpr std::array<std::string_view, 10> kFamilies = {"sine", "quad", "cubic", "quart",   "quint",
                                                        "expo", "circ", "back",  "elastic", "bounce"};

float Bounce(float t) {
  constexpr float kStep = 2.75f, kHeight = 7.5625f;
  if (t < 1 / kStep) return kHeight * t * t;
  if (t < 2 / kStep) return kHeight * (t - 1.5f / kStep) * (t - 1.5f / kStep) + 0.75f;
  if (t < 2.5f / kStep) return kHeight * (t - 2.25f / kStep) * (t - 2.25f / kStep) + 0.9375f;
  return kHeight * (t - 2.625f / kStep) * (t - 2.625f / kStep) + 0.984375f;
}

/// Returns the "in" form of an easing function at `t`, from 0 to 1.
float In(int family, float t) {
  switch (family) {
    case 0:
      return 1 - std::cos(t * kPi / 2);
    case 1:
      return t * t;
    case 2:
      return t * t * t;
    case 3:
      return t * t * t * t;
    case 4:
      return t * t * t * t * t;
    case 5:
      return std::pow(2.0f, 10 * (t - 1));
    case 6:
      return 1 - std::sqrt(1 - t * t);
    case 7:
      return t * t * (2.70158f * t - 1.70158f);
    case 8:
      return -std::pow(2.0f, 10 * (t - 1)) * std::sin((t - 1.075f) * 2 * kPi / 0.3f);
    default:
      return 1 - Bounce(1 - t);
  }
}

}  // namespace

float Eased(Ease ease, float t) {
  if (!(t > 0)) return 0;
  if (t >= 1) return 1;
  if (ease == Ease::Linear) return t;
  const int index = static_cast<int>(ease) - 1;
  const int family = index / 3;
  switch (index % 3) {
    case 0:
      return In(family, t);
    case 1:
      return 1 - In(family, 1 - t);
    default:
      return t < 0.5f ? In(family, 2 * t) / 2 : 1 - In(family, 2 - 2 * t) / 2;
  }
}

std::optional<Ease> EaseByName(std::string_view name) {
  if (name == "linear") return Ease::Linear;
  static constexpr std::array<std::string_view, 3> kForms = {"-in", "-out", "-in-out"};
  for (size_t family = 0; family < kFamilies.size(); ++family) {
    if (!name.starts_with(kFamilies[family])) continue;
    for (size_t form = 0; form < kForms.size(); ++form) {
      if (name.substr(kFamilies[family].size()) == kForms[form])
        return static_cast<Ease>(1 + family * 3 + form);
    }
  }
  return std::nullopt;
}

}  // namespace engine
