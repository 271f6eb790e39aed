#include "game/modes/calendar/DayOfWeekText.h"

#include "engine/ui/Label.h"
#include "game/core/localization/Localization.h"

namespace quillmoor {

using namespace engine;

COMPONENT(DayOfWeekText, Component, day, maxCharCount)

namespace {

constexpr const char* kNames[] = {"Sunday",   "Monday", "Tuesday", "Wednesday",
                                  "Thursday", "Friday", "Saturday"};

std::string FirstCharacters(const std::string& text, int count) {
  const auto isInsideCharacter = [](char byte) { return (static_cast<unsigned char>(byte) & 0xC0) == 0x80; };
  size_t end = 0;
  for (; end < text.size(); ++end) {
    if (!isInsideCharacter(text[end]) && count-- == 0) break;
  }
  return text.substr(0, end);
}

}  // namespace

void DayOfWeekText::OnEnable() {
  const std::string& name = Localization::GetTranslation(Format("Day.{}", kNames[static_cast<size_t>(day)]));
  Owner().Find<Label>()->SetText(maxCharCount > 0 ? FirstCharacters(name, maxCharCount) : name);
}

}  // namespace quillmoor
