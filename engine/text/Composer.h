#pragma once

#include "engine/text/LineFitter.h"
#include "engine/text/TextLayout.h"

namespace engine {

/// Positions the characters of a text in its box, once its font size and lines are known.
class Composer {
 public:
  Composer(FontBook& fonts, const ShapedText& shaped, const TextStyle& style, Vector2 box)
      : _fonts(fonts), _shaped(shaped), _style(style), _box(box) {}

  TextLayout Compose(const LineFitter::Result& fitted);

 private:
  struct Part {  // of a run, within one line
    const ShapedRun* run = nullptr;
    size_t first = 0, end = 0;
    float left = 0;
  };

  void MeasureBox(const LineFitter::Result& fitted);
  void AddLine(const LineFitter::Line& line, bool isLast);
  std::vector<Part> VisualOrder(const LineFitter::Line& line) const;
  void AddCharacter(const ShapedGlyph& glyph, float left);
  void Shade(size_t first);
  void AddLinks(size_t first);
  void AddCarets(const LineFitter::Line& line, const std::vector<Part>& parts, bool isLast);
  float CaretPlace(const Part& part, size_t at) const;

  const TextSpan& SpanAt(size_t at) const { return _shaped.text.spans[_shaped.text.spanOf[at]]; }
  float Width(size_t first, size_t end) const {
    return (_shaped.widths[end] - _shaped.widths[first]) * _layout.size;
  }

  FontBook& _fonts;
  const ShapedText& _shaped;
  const TextStyle& _style;
  Vector2 _box;
  TextLayout _layout;
  std::vector<uint16_t> _spans;  // of the layout's characters
};

}  // namespace engine
