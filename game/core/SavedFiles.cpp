#include "game/core/SavedFiles.h"

#include <cstdlib>
#include <memory>

#include "engine/Loop.h"

namespace quillmoor {

namespace {

std::string OwnFolder() {
  if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data) return std::string(data) + "/quillmoor";
  const char* home = std::getenv("HOME");
  return std::string(home ? home : ".") + "/.local/share/quillmoor";
}

struct Opened {
  std::string folder = OwnFolder();
  std::unique_ptr<engine::Preferences> preferences;
};

Opened& Current() {
  static Opened opened;
  return opened;
}

}  // namespace

const std::string& SavedFiles::Folder() {
  return Current().folder;
}

engine::Preferences& SavedFiles::Preferences() {
  Opened& opened = Current();
  if (!opened.preferences) {
    opened.preferences =
        std::make_unique<engine::Preferences>(engine::SafeFile(opened.folder, "preferences.json"));
  }
  return *opened.preferences;
}

void SavedFiles::SaveWhenLeaving(engine::Loop& loop) {
  loop.onFocus.Add([](bool hasFocus) {
    if (!hasFocus) Preferences().Save();
  });
  loop.onPause.Add([](bool isPaused) {
    if (isPaused) Preferences().Save();
  });
  loop.onQuit.Add([] { Preferences().Save(); });
}

void SavedFiles::Use(std::string folder) {
  Current() = {.folder = std::move(folder)};
}

}  // namespace quillmoor
