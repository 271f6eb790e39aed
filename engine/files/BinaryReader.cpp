#include "engine/files/BinaryReader.h"

#include <algorithm>

namespace engine {

int32_t BinaryReader::ReadCount(size_t minBytesEach) {
  const int32_t count = Read<int32_t>();
  if (count >= 0 && static_cast<size_t>(count) <= _rest.size() / std::max<size_t>(minBytesEach, 1))
    return count;
  Fail();
  return 0;
}

std::string_view BinaryReader::Take(size_t count) {
  if (count > _rest.size()) Fail();
  if (!_isWhole) return {};
  const std::string_view taken = _rest.substr(0, count);
  _rest.remove_prefix(count);
  return taken;
}

size_t BinaryReader::ReadTextLength() {
  uint64_t length = 0;
  for (int shift = 0; shift < 35; shift += 7) {
    const uint8_t byte = Read<uint8_t>();
    length |= uint64_t{byte & 127u} << shift;
    if (byte < 128) return static_cast<size_t>(length);
  }
  Fail();
  return 0;
}

void BinaryReader::Fail() {
  _isWhole = false;
  _rest = {};
}

}  // namespace engine
