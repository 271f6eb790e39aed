#include "game/core/localization/LocalizationIO.h"

#include <algorithm>

#include "engine/content/TextSheet.h"
#include "game/core/localization/Localization.h"

namespace quillmoor {

using engine::TextSheet;

std::vector<std::string> LocalizationIO::GetSheetNames() {
  return TextSheet::Versions();
}

int LocalizationIO::SheetIndexOf(const std::string& name) {
  const std::vector<std::string> names = GetSheetNames();
  const auto found = std::ranges::find(names, name);
  return found == names.end() ? -1 : static_cast<int>(found - names.begin());
}

void LocalizationIO::SelectSheet(int index) {
  const std::vector<std::string> names = GetSheetNames();
  if (index < 0 || index >= std::ssize(names)) return;
  TextSheet::Choose(names[static_cast<size_t>(index)]);
  Localization::languageChanged()();
}

}  // namespace quillmoor
