#pragma once

#include <hb.h>

#include <filesystem>
#include <memory>
#include <string>

#include "engine/Maths.h"

struct FT_LibraryRec_;
struct FT_FaceRec_;

namespace engine {

/// One font file. It is mapped, not read, and only once a letter needs it. A file that cannot be read is
/// named in the log and then has no letters.
class Font {
 public:
  struct Source {
    std::filesystem::path file;
    int face = 0;             // in a collection
    float size = 1;           // evens out fonts that look larger than others
    float rise = 0;           // moves letters up, as a share of the size
    bool isOptional = false;  // belongs to the system and may be missing
  };

  explicit Font(Source source) : _source(std::move(source)) {}
  ~Font();
  Font(const Font&) = delete;
  Font& operator=(const Font&) = delete;

  const Source& Settings() const { return _source; }
  bool Has(char32_t letter);

  /// For shaping; its lengths are `1 / Em` of the type size. None if the file cannot be read.
  hb_font_t* Shaper();
  static constexpr int Em = 1 << 14;

  /// How much room the widest digit takes, as a share of the type size.
  float DigitWidth();

  /// What a letter covers, as a share of the type size from its place on the baseline.
  Rect Ink(uint32_t glyph);

  /// Fills `pixels` (top row first, one byte a pixel) with a letter whose type size is `size` pixels and
  /// whose place on the baseline is `origin`, counted from the bottom left.
  void Paint(uint32_t glyph, int size, Vector2 origin, int width, int height, uint8_t* pixels);

 private:
  void OpenShaper();
  bool OpenPainter();
  void Report(std::string_view fault) const;

  Source _source;
  bool _isShaperTried = false, _isPainterTried = false;
  std::unique_ptr<hb_blob_t, decltype(&hb_blob_destroy)> _file{nullptr, hb_blob_destroy};
  std::unique_ptr<hb_font_t, decltype(&hb_font_destroy)> _shaper{nullptr, hb_font_destroy};
  std::shared_ptr<FT_LibraryRec_> _library;  // fonts may outlive the last use of it elsewhere
  FT_FaceRec_* _painter = nullptr;
};

}  // namespace engine
