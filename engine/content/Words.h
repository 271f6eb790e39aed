#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "engine/Maths.h"

namespace engine {

// How content files write their values.

/// The parts of a text that spaces separate.
std::vector<std::string_view> SplitWords(std::string_view text);
/// The parts that a separator divides, without the spaces around them.
std::vector<std::string_view> SplitAt(std::string_view text, char separator);
std::string_view Trimmed(std::string_view text);

/// None unless the whole text is a number; "1e99999", "nan" and "12px" are none. Numbers beyond two billion
/// are refused, too, so that whoever needs a whole one may round it.
std::optional<double> ReadNumber(std::string_view text);
/// All words as numbers; none when one of them is no number.
std::optional<std::vector<float>> ReadNumbers(std::string_view text);
/// "true" or "false".
std::optional<bool> ReadFlag(std::string_view text);

}  // namespace engine
