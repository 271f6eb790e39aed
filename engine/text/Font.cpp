#include "engine/text/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <cmath>
#include <vector>

#include "engine/Format.h"
#include "engine/Log.h"

namespace engine {

namespace {

std::shared_ptr<FT_LibraryRec_> Library() {
  static const std::shared_ptr<FT_LibraryRec_> library = [] {
    FT_Library made = nullptr;
    FT_Init_FreeType(&made);
    return std::shared_ptr<FT_LibraryRec_>(made, FT_Done_FreeType);
  }();
  return library;
}

}  // namespace

Font::~Font() {
  if (_painter) FT_Done_Face(_painter);
}

void Font::Report(std::string_view fault) const {
  Log::Error(Format("The font {} {}", _source.file.string(), fault));
}

void Font::OpenShaper() {
  _isShaperTried = true;
  _file.reset(hb_blob_create_from_file_or_fail(_source.file.c_str()));
  if (!_file) {
    if (!_source.isOptional) Report("cannot be opened");
    return;
  }
  const std::unique_ptr<hb_face_t, decltype(&hb_face_destroy)> face(hb_face_create(_file.get(), _source.face),
                                                                    hb_face_destroy);
  if (hb_face_get_glyph_count(face.get()) == 0) {
    Report("cannot be read: it is damaged or not a font");
    return;
  }
  _shaper.reset(hb_font_create(face.get()));
  hb_font_set_scale(_shaper.get(), Em, Em);
}

bool Font::OpenPainter() {
  if (_isPainterTried || !Shaper()) return _painter;
  _isPainterTried = true;
  unsigned length = 0;
  const char* bytes = hb_blob_get_data(_file.get(), &length);
  _library = Library();
  if (FT_New_Memory_Face(_library.get(), reinterpret_cast<const FT_Byte*>(bytes), length, _source.face,
                         &_painter)) {
    _painter = nullptr;
    Report("cannot be drawn");
  }
  return _painter;
}

hb_font_t* Font::Shaper() {
  if (!_isShaperTried) OpenShaper();
  return _shaper.get();
}

bool Font::Has(char32_t letter) {
  hb_codepoint_t glyph = 0;
  return Shaper() && hb_font_get_nominal_glyph(_shaper.get(), letter, &glyph) && glyph != 0;
}

float Font::DigitWidth() {
  hb_position_t widest = 0;
  for (char32_t digit = '0'; digit <= '9' && Shaper(); ++digit) {
    hb_codepoint_t glyph = 0;
    hb_font_get_nominal_glyph(_shaper.get(), digit, &glyph);
    widest = std::max(widest, hb_font_get_glyph_h_advance(_shaper.get(), glyph));
  }
  return float(widest) / Em;
}

Rect Font::Ink(uint32_t glyph) {
  hb_glyph_extents_t extents{};
  if (!Shaper() || !hb_font_get_glyph_extents(_shaper.get(), glyph, &extents)) return {};
  const Vector2 topLeft(extents.x_bearing, extents.y_bearing);
  const Vector2 size(extents.width, -extents.height);
  return {Vector2(topLeft.x, topLeft.y - size.y) / float(Em),
          Vector2(topLeft.x + size.x, topLeft.y) / float(Em)};
}

void Font::Paint(uint32_t glyph, int size, Vector2 origin, int width, int height, uint8_t* pixels) {
  if (!OpenPainter() || FT_Set_Pixel_Sizes(_painter, 0, size)) return;
  if (FT_Load_Glyph(_painter, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP)) return;
  if (_painter->glyph->format != FT_GLYPH_FORMAT_OUTLINE) return;

  FT_Outline& outline = _painter->glyph->outline;
  FT_Outline_Translate(&outline, std::lround(origin.x * 64), std::lround(origin.y * 64));
  FT_Bitmap bitmap{};
  bitmap.rows = height;
  bitmap.width = width;
  bitmap.pitch = width;
  bitmap.buffer = pixels;
  bitmap.num_grays = 256;
  bitmap.pixel_mode = FT_PIXEL_MODE_GRAY;
  FT_Outline_Get_Bitmap(_library.get(), &outline, &bitmap);
}

}  // namespace engine
