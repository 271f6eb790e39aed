#include "game/data/records/GivenWay.h"

#include <sstream>

#include "game/core/SavedFiles.h"

namespace quillmoor {

void GivenWay::Keep(const BaseData& record) const {
  engine::Preferences& preferences = SavedFiles::Preferences();
  preferences.SetText(_key, preferences.GetText(_key) + record.ToJson() + "\n");
  preferences.Save();
}

bool GivenWay::IsEmpty() const {
  return !SavedFiles::Preferences().Has(_key);
}

void GivenWay::Forget() const {
  SavedFiles::Preferences().Delete(_key);
  SavedFiles::Preferences().Save();
}

std::vector<std::string> GivenWay::Lines() const {
  std::vector<std::string> lines;
  std::istringstream text(SavedFiles::Preferences().GetText(_key));
  for (std::string line; std::getline(text, line);) lines.push_back(std::move(line));
  return lines;
}

}  // namespace quillmoor
