#include "engine/Random.h"

#include <cstdlib>
#include <random>

#include "engine/Arithmetic.h"

namespace engine {

namespace {

constexpr int32_t kLimit = 2147483647;

int32_t Difference(int32_t a, int32_t b) {
  const int32_t difference = WrappingSubtract(a, b);
  return difference < 0 ? WrappingAdd(difference, kLimit) : difference;
}

std::mt19937_64& Source() {
  static std::mt19937_64 source(std::random_device{}());
  return source;
}

}  // namespace

SeededRandom::SeededRandom(int32_t seed) {
  const int32_t size = seed == INT32_MIN ? kLimit : std::abs(seed);
  int32_t last = 161803398 - size;
  int32_t next = 1;
  _table[55] = last;
  for (int i = 1; i < 55; ++i) {
    const int place = 21 * i % 55;
    _table[place] = next;
    next = Difference(last, next);
    last = _table[place];
  }
  for (int round = 0; round < 4; ++round) {
    for (int i = 1; i < 56; ++i) _table[i] = Difference(_table[i], _table[1 + (i + 30) % 55]);
  }
}

int32_t SeededRandom::Next() {
  _first = _first % 55 + 1;
  _second = _second % 55 + 1;
  const int32_t difference = WrappingSubtract(_table[_first], _table[_second]);
  const int32_t drawn = difference == kLimit ? kLimit - 1 : Difference(_table[_first], _table[_second]);
  return _table[_first] = drawn;
}

double SeededRandom::Part() {
  return Next() * (1.0 / kLimit);
}

int32_t SeededRandom::Below(int32_t count) {
  const double part = Part();
  return count > 0 ? static_cast<int32_t>(part * count) : 0;
}

int32_t SeededRandom::Between(int32_t from, int32_t end) {
  const double part = Part();
  const int64_t count = int64_t{end} - from;
  return count > 0 ? static_cast<int32_t>(from + static_cast<int64_t>(part * static_cast<double>(count)))
                   : from;
}

int32_t Random::Int(int32_t from, int32_t end) {
  if (end <= from) return from;
  const uint64_t count = static_cast<uint64_t>(int64_t{end} - from);
  return static_cast<int32_t>(from + static_cast<int64_t>((Source()() >> 32) * count >> 32));
}

float Random::Number(float from, float to) {
  constexpr uint64_t kSteps = (1 << 24) - 1;
  const float part = static_cast<float>(Source()() & kSteps) / static_cast<float>(kSteps);
  return part < 1 ? from + (to - from) * part : to;
}

int32_t Random::Seed() {
  return static_cast<int32_t>(Source()());
}

void Random::SetSeed(uint64_t seed) {
  Source().seed(seed);
}

}  // namespace engine
