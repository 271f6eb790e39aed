#include "game/liveoffers/conditions/StoredDate.h"

#include "engine/Format.h"
#include "engine/Log.h"
#include "game/core/SavedFiles.h"

namespace zephro::offers {

using namespace engine;
using quillmoor::SavedFiles;

void StoredDate::Link(const std::string& featureId) {
  _key += featureId;
  const std::string text = SavedFiles::Preferences().GetText(_key);
  if (text.empty()) return;
  if (const auto date = DateTime::Read(text, "O")) {
    _date = *date;
  } else {
    Log::Error(Format("Failed to parse the stored {}: {}", _what, text));
  }
}

void StoredDate::Set(const DateTime& date) {
  _date = date;
  SavedFiles::Preferences().SetText(_key, date.Write("O"));
}

void StoredDate::Clear() {
  _date = {};
  SavedFiles::Preferences().Delete(_key);
}

}  // namespace zephro::offers
