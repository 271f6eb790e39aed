#include "game/data/NewAppearances.h"

#include "game/core/SavedFiles.h"

namespace quillmoor {

namespace {
std::string KeyOf(const std::string& name) {
  return name + "_newlyUnlocked";
}
}  // namespace

bool NewAppearances::Has(const std::string& name) {
  return SavedFiles::Preferences().GetInt(KeyOf(name)) == 1;
}
void NewAppearances::Add(const std::string& name) {
  SavedFiles::Preferences().SetInt(KeyOf(name), 1);
}
void NewAppearances::Remove(const std::string& name) {
  SavedFiles::Preferences().SetInt(KeyOf(name), 0);
}

}  // namespace quillmoor
