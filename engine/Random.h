#pragma once

#include <array>
#include <cstdint>

namespace engine {

/// Draws that every device repeats for the same seed. Boards and shuffles are made from seeds of the server,
/// so the way of drawing must never change.
class SeededRandom {
 public:
  explicit SeededRandom(int32_t seed);

  /// A whole number from 0 up to, but without, `count`; 0 when there is nothing to choose from.
  int32_t Below(int32_t count);
  /// A whole number from `from` up to, but without, `end`.
  int32_t Between(int32_t from, int32_t end);
  /// From 0 up to, but without, 1.
  double Part();

 private:
  int32_t Next();

  std::array<int32_t, 56> _table{};
  int _first = 0, _second = 21;
};

/// The game's chance. Main thread only.
class Random {
 public:
  /// A whole number from `from` up to, but without, `end`; `from` when there is nothing to choose from.
  static int32_t Whole(int32_t from, int32_t end);
  /// A number between both ends, which may themselves come up.
  static float Number(float from, float to);
  /// A seed for a generator of its own.
  static int32_t Seed();

  /// Makes the following draws repeatable, for tests.
  static void Restart(uint64_t seed);
};

}  // namespace engine
