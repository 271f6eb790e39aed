#include "engine/animation/Curve.h"

#include <algorithm>
#include <cmath>

#include "engine/Format.h"
#include "engine/content/TextParsing.h"

namespace engine {

namespace {

float Between(const CurveKey& a, const CurveKey& b, float time) {
  if (!std::isfinite(a.outTangent) || !std::isfinite(b.inTangent)) return a.value;
  const float span = b.time - a.time;
  const float t = (time - a.time) / span;
  const float t2 = t * t, t3 = t2 * t;
  return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * span * a.outTangent +
         (3 * t2 - 2 * t3) * b.value + (t3 - t2) * span * b.inTangent;
}

}  // namespace

Curve::Curve(std::vector<CurveKey> keys, CurveEnds before, CurveEnds after)
    : _keys(std::move(keys)), _before(before), _after(after) {
  std::erase_if(_keys, [](const CurveKey& key) { return !std::isfinite(key.time); });
  std::ranges::stable_sort(_keys, {}, &CurveKey::time);
}

Curve Curve::Linear(float from, float to) {
  const float slope = to - from;
  return Curve({{0, from, slope, slope}, {1, to, slope, slope}});
}

float Curve::TimeInside(float time) const {
  const float first = _keys.front().time, last = _keys.back().time;
  if (time >= first && time <= last) return time;
  const auto ends = time < first ? _before : _after;
  const float span = last - first;
  if (ends == CurveEnds::Clamp || span <= 0 || !std::isfinite(time)) return time < first ? first : last;
  const float rest = std::fmod(time - first, span);
  return first + (rest < 0 ? rest + span : rest);
}

float Curve::At(float time) const {
  if (_keys.empty()) return 0;
  const float inside = TimeInside(time);
  const auto next = std::ranges::upper_bound(_keys, inside, {}, &CurveKey::time);
  if (next == _keys.begin()) return _keys.front().value;
  if (next == _keys.end()) return _keys.back().value;
  return Between(*std::prev(next), *next, inside);
}

std::string Curve::ToText() const {
  return Joined(_keys, ", ", [](const CurveKey& key) { return Format("{}: {}", key.time, key.value); });
}

bool Curve::FromText(std::string_view text) {
  std::vector<CurveKey> keys;
  for (const std::string_view item : SplitAt(text, ',')) {
    const std::vector<std::string_view> parts = SplitAt(item, ':');
    const auto time = parts.size() == 2 ? ReadNumber(parts[0]) : std::nullopt;
    const auto value = parts.size() == 2 ? ReadNumber(parts[1]) : std::nullopt;
    if (!time || !value) return false;
    keys.push_back({static_cast<float>(*time), static_cast<float>(*value)});
  }
  *this = Curve(std::move(keys), _before, _after);
  return true;
}

}  // namespace engine
