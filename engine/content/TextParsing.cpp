#include "engine/content/TextParsing.h"

#include <charconv>
#include <cmath>

namespace engine {

namespace {
constexpr std::string_view kSpaces = " \t\r\n";
constexpr double kLargest = 2e9;
}  // namespace

std::string_view Trimmed(std::string_view text) {
  const size_t first = text.find_first_not_of(kSpaces);
  if (first == std::string_view::npos) return {};
  return text.substr(first, text.find_last_not_of(kSpaces) - first + 1);
}

std::vector<std::string_view> SplitWords(std::string_view text) {
  std::vector<std::string_view> words;
  for (size_t at = text.find_first_not_of(kSpaces); at != std::string_view::npos;) {
    const size_t end = std::min(text.find_first_of(kSpaces, at), text.size());
    words.push_back(text.substr(at, end - at));
    at = text.find_first_not_of(kSpaces, end);
  }
  return words;
}

std::vector<std::string_view> SplitAt(std::string_view text, char separator) {
  std::vector<std::string_view> parts;
  for (size_t end = 0; end != std::string_view::npos; text.remove_prefix(std::min(end + 1, text.size()))) {
    end = text.find(separator);
    parts.push_back(Trimmed(text.substr(0, end)));
  }
  return parts;
}

std::optional<double> ReadNumber(std::string_view text) {
  double number = 0;
  const char* end = text.data() + text.size();
  const auto [stop, failure] = std::from_chars(text.data(), end, number);
  if (failure != std::errc() || stop != end || !(std::abs(number) <= kLargest)) return std::nullopt;
  return number;
}

std::optional<std::vector<float>> ReadNumbers(std::string_view text) {
  std::vector<float> numbers;
  for (const std::string_view word : SplitWords(text)) {
    const auto number = ReadNumber(word);
    if (!number) return std::nullopt;
    numbers.push_back(static_cast<float>(*number));
  }
  return numbers;
}

std::optional<bool> ReadFlag(std::string_view text) {
  if (text == "true") return true;
  if (text == "false") return false;
  return std::nullopt;
}

}  // namespace engine
