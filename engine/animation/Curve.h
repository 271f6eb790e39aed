#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// A point that a curve goes through, with its slope before and after it.
struct CurveKey {
  float time = 0;
  float value = 0;
  float inTangent = 0;
  float outTangent = 0;

  bool operator==(const CurveKey&) const = default;
};

/// What a curve answers outside its keys.
enum class CurveEnds { Clamp, Repeat };

/// A line that a designer draws over time: how a motion speeds up, how a flight rises and falls.
class Curve {
 public:
  Curve() = default;
  /// The keys may come in any order. An endless slope holds the value until the next key.
  explicit Curve(std::vector<CurveKey> keys, CurveEnds before = CurveEnds::Clamp,
                 CurveEnds after = CurveEnds::Clamp);

  static Curve Linear(float from = 0, float to = 1);

  /// The value at a time; 0 without keys.
  float At(float time) const;
  const std::vector<CurveKey>& Keys() const { return _keys; }

  /// As designers write it into a template, each key at rest: "0: 0, 0.25: 2, 0.5: 0".
  std::string ToText() const;
  /// Keeps what the curve answers outside its keys.
  bool FromText(std::string_view text);
  bool operator==(const Curve&) const = default;

 private:
  float TimeInside(float time) const;

  std::vector<CurveKey> _keys;
  CurveEnds _before = CurveEnds::Clamp;
  CurveEnds _after = CurveEnds::Clamp;
};

}  // namespace engine
