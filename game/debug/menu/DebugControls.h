#pragma once

#include <charconv>
#include <functional>
#include <optional>
#include <string>

#include "services/publisher/DebugPanel.h"

namespace quillmoor {

/// Nothing for a text that is not just a number.
template <class T>
std::optional<T> ReadNumber(const std::string& text) {
  T number{};
  const auto [end, problem] = std::from_chars(text.data(), text.data() + text.size(), number);
  const bool isWhole = problem == std::errc() && end == text.data() + text.size();
  return isWhole ? std::optional(number) : std::nullopt;
}

/// A field that takes whole numbers only.
template <class Step>
void AddNumber(services::DebugScreen& screen, std::string label, int shown, Step step) {
  screen.AddInput(std::move(label), std::to_string(shown), [step = std::move(step)](const std::string& text) {
    if (const auto number = ReadNumber<int>(text)) step(*number);
  });
}

/// The same for amounts, which are never below 0.
template <class Step>
void AddAmount(services::DebugScreen& screen, std::string label, int shown, Step step) {
  AddNumber(screen, std::move(label), shown, [step = std::move(step)](int number) {
    if (number >= 0) step(number);
  });
}

}  // namespace quillmoor
