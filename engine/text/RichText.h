#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/text/TextNames.h"
#include "engine/text/TextStyle.h"

namespace engine {

/// What tags change about a piece of text.
struct TextSpan {
  std::optional<TextGradient> colours;
  float size = 1;
  bool isBold = false;
  int link = -1;     // index into the text's links
  int picture = -1;  // index into the text's pictures

  bool operator==(const TextSpan&) const = default;
};

/// The text that a player sees, in the form that shaping and line breaking want.
struct PlainText {
  struct Picture {
    std::string name;
    float width = 0, height = 0;  // as shares of the type size
  };

  static constexpr char16_t PictureMark = 0xFFFC;  // stands for an inline picture
  static constexpr size_t Longest = 16000;         // letters beyond it are left out, whatever others send

  std::u16string letters;
  std::vector<uint32_t> offsets;  // where it stands in the bytes of the source; one more for the end
  std::vector<uint16_t> spanOf;   // the span of each unit
  std::vector<TextSpan> spans;
  std::vector<std::string> links;
  std::vector<Picture> pictures;
  bool hasEvenDigits = false;

  /// The text as it stands. Bytes that are no UTF-8 become "�".
  static PlainText Of(std::string_view text);
  /// Reads `<b>`, `<color=…>`, `<gradient=…>`, `<size=…%>`, `<link=…>` and `<sprite=…>`. A tag that is
  /// malformed, unknown or never opened stays visible.
  static PlainText WithTags(std::string_view text, const TextNames& names);

  /// The same text up to `end`, followed by "…".
  PlainText CutAt(size_t end) const;
};

}  // namespace engine
