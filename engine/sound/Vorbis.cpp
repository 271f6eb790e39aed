#include "engine/sound/Vorbis.h"

#include <alloca.h>

#include <array>
#include <cassert>
#include <cmath>
#include <cstddef>
#include <cstdlib>
#include <cstring>
#include <memory>
#include <unordered_map>

namespace {

/// What the decoder borrows while it reads one file. When it refuses a file it loses some of its memory, and
/// frees some that it never filled in; so memory comes cleared, is limited, and ends with the reading.
class DecoderMemory {
 public:
  DecoderMemory() { _current = this; }
  ~DecoderMemory() { _current = nullptr; }

  static void* Take(size_t size) {
    if (size > kMost - _current->_taken) return nullptr;
    auto piece = std::make_unique<std::max_align_t[]>(size / sizeof(std::max_align_t) + 1);
    void* const place = piece.get();
    _current->_pieces.emplace(place, Piece{std::move(piece), size});
    _current->_taken += size;
    return place;
  }

  static void Return(void* place) {
    const auto piece = _current->_pieces.find(place);
    if (piece == _current->_pieces.end()) return;
    _current->_taken -= piece->second.size;
    _current->_pieces.erase(piece);
  }

 private:
  static constexpr size_t kMost = 32 << 20;
  struct Piece {
    std::unique_ptr<std::max_align_t[]> memory;
    size_t size;
  };

  static thread_local DecoderMemory* _current;
  std::unordered_map<void*, Piece> _pieces;
  size_t _taken = 0;
};
thread_local DecoderMemory* DecoderMemory::_current = nullptr;

}  // namespace

#define STB_VORBIS_NO_PUSHDATA_API
#define STB_VORBIS_NO_STDIO
#define malloc(size) DecoderMemory::Take(size)
#define free(place) DecoderMemory::Return(place)
#pragma clang attribute push(__attribute__((no_sanitize("undefined"))), apply_to = function)
#include <stb_vorbis.h>
#pragma clang attribute pop
#undef malloc
#undef free

namespace engine {

std::vector<int16_t> DecodeVorbis(std::string_view file) {
  const DecoderMemory memory;
  int error = 0;
  stb_vorbis* const decoder = stb_vorbis_open_memory(reinterpret_cast<const unsigned char*>(file.data()),
                                                     static_cast<int>(file.size()), &error, nullptr);
  if (!decoder) return {};
  const int channels = stb_vorbis_get_info(decoder).channels;
  std::vector<int16_t> samples;
  std::array<int16_t, 8192> some;
  for (;;) {
    const int frames = stb_vorbis_get_samples_short_interleaved(decoder, channels, some.data(), some.size());
    if (frames <= 0) return samples;
    samples.insert(samples.end(), some.begin(), some.begin() + frames * channels);
  }
}

}  // namespace engine
