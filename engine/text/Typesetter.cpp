#include "engine/text/Typesetter.h"

#include <unicode/unistr.h>

#include <algorithm>

#include "engine/Format.h"
#include "engine/Log.h"
#include "engine/text/Composer.h"
#include "engine/text/FontBook.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/LineFitter.h"
#include "engine/text/RecentCache.h"
#include "engine/text/Shaper.h"
#include "engine/text/TextPainter.h"

namespace engine {

namespace {

constexpr const char* Symbols = "symbols";
constexpr const char* UnknownSymbol = "help";

template <class... V>
std::string KeyOf(std::string_view text, const std::string& font, const V&... values) {
  std::string key;
  (key.append(reinterpret_cast<const char*>(&values), sizeof(values)), ...);
  return key.append(font).append(1, '\0').append(text);
}

}  // namespace

struct Typesetter::Parts {
  explicit Parts(const std::filesystem::path& folder) : fonts(folder) {}

  FontBook fonts;
  Shaper shaper{fonts};
  GlyphAtlas atlas;
  TextNames names;
  TextPainter painter{fonts, atlas, names};
  RecentCache<TextLayout> layouts{400};
  RecentCache<ShapedText> shapes{200};

  void Forget() {
    layouts.Clear();
    shapes.Clear();
  }

  const ShapedText& Shape(const TextStyle& style, std::string_view text);
  TextLayout Lay(const TextStyle& style, std::string_view text, Vector2 box);
  TextLayout LayCut(const TextStyle& style, const ShapedText& shaped, LineFitter::Result fitted, Vector2 box);
};

Typesetter::Typesetter(const std::filesystem::path& folder) : _parts(std::make_unique<Parts>(folder)) {}
Typesetter::~Typesetter() = default;

void Typesetter::SetLanguage(std::string language) {
  _parts->shaper.SetLanguage(language);
  _parts->Forget();
}

void Typesetter::SetNames(TextNames names) {
  _parts->names = std::move(names);
  _parts->Forget();
}

void Typesetter::SetChain(const std::string& chain, const std::string& language,
                          std::vector<std::string> fonts) {
  _parts->fonts.Set(chain, language, fonts);
  _parts->Forget();
}

void Typesetter::BeginFrame() {
  _parts->atlas.BeginFrame();
}
GlyphPages& Typesetter::Pages() {
  return _parts->atlas.Pages();
}

TextLayout Typesetter::Lay(const TextStyle& style, std::string_view text, Vector2 box) {
  const std::string key =
      KeyOf(text, style.font, style.size, style.least, style.lines, style.lineHeight, style.align, style.rise,
            style.overflow, style.isRich, style.hasEvenDigits, box);
  if (const TextLayout* known = _parts->layouts.Find(key)) return *known;
  if (style.font == Symbols && !HasSymbol(text)) {
    Log::Warning(Format("There is no symbol \"{}\".", text));
    return _parts->layouts.Add(key, _parts->Lay(style, UnknownSymbol, box));
  }
  return _parts->layouts.Add(key, _parts->Lay(style, text, box));
}

const ShapedText& Typesetter::Parts::Shape(const TextStyle& style, std::string_view text) {
  const bool isOneLine = style.lines <= 1;
  const std::string key = KeyOf(text, style.font, isOneLine, style.isRich, style.hasEvenDigits);
  if (const ShapedText* known = shapes.Find(key)) return *known;
  PlainText plain = style.isRich ? PlainText::WithTags(text, names) : PlainText::Of(text);
  if (isOneLine) std::replace(plain.letters.begin(), plain.letters.end(), u'\n', u' ');
  plain.hasEvenDigits = style.hasEvenDigits;
  return shapes.Add(key, shaper.Shape(std::move(plain), style.font));
}

TextLayout Typesetter::Parts::Lay(const TextStyle& style, std::string_view text, Vector2 box) {
  const ShapedText& shaped = Shape(style, text);
  const LineFitter fitter(shaped, style, box);
  const LineFitter::Result fitted = fitter.Fit();
  // Use a larger tolerance than `LineFitter`, so that a text that was shrunk to the exact width of its box
  // does not count as too long.
  constexpr float kTolerance = 1.002f;
  const bool isTooLong = fitted.lines.size() > size_t(std::max(1, style.lines)) ||
                         (style.lines <= 1 && shaped.widths.back() * fitted.size > box.x * kTolerance);
  if (isTooLong && style.overflow == TextStyle::Overflow::Dots) return LayCut(style, shaped, fitted, box);
  return Composer(fonts, shaped, style, box).Compose(fitted);
}

TextLayout Typesetter::Parts::LayCut(const TextStyle& style, const ShapedText& shaped,
                                     LineFitter::Result fitted, Vector2 box) {
  const float dots = shaper.Shape(PlainText::Of("…"), style.font).widths.back();
  const size_t end = LineFitter(shaped, style, box).CutFor(fitted, dots);
  const ShapedText cut = shaper.Shape(shaped.text.CutAt(end), style.font);
  fitted.lines.resize(std::min(fitted.lines.size(), size_t(std::max(1, style.lines))));
  fitted.lines.back().end = end + 1;
  TextLayout layout = Composer(fonts, cut, style, box).Compose(fitted);
  layout.isCut = true;
  return layout;
}

void Typesetter::Draw(const TextLayout& layout, const TextStyle& style, const TextPlace& place,
                      QuadList& list) {
  _parts->painter.Paint(layout, style, place, list);
}

std::string Typesetter::MissingLetters(std::string_view text, const std::string& language) {
  const auto& chain = _parts->fonts.Find("text", language);
  const std::u32string missing = _parts->shaper.Missing(PlainText::Of(text), chain);
  std::string result;
  icu::UnicodeString::fromUTF32(reinterpret_cast<const UChar32*>(missing.data()), int32_t(missing.size()))
      .toUTF8String(result);
  return result;
}

bool Typesetter::HasSymbol(std::string_view name) {
  const ShapedText& shaped = _parts->Shape({.font = Symbols}, name);
  return shaped.runs.size() == 1 && shaped.runs[0].glyphs.size() == 1 && shaped.runs[0].glyphs[0].glyph != 0;
}

}  // namespace engine
