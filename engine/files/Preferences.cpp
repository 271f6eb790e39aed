#include "engine/files/Preferences.h"

#include <stdexcept>

#include "engine/Format.h"
#include "engine/Log.h"

namespace engine {

Preferences::Preferences(SafeFile file) : _file(std::move(file)) {
  if (const auto text = _file.Read()) Read(*text);
}

void Preferences::Read(std::string_view text) {
  JsonError error;
  const auto entries = JsonValue::Read(text, &error);
  if (!entries || !entries->IsObject()) {
    _damage = entries ? "not a JSON object" : error.Text();
    return ReadLines(text);
  }
  for (const JsonMember& entry : entries->Members()) Take(entry);
}

void Preferences::ReadLines(std::string_view text) {
  while (!text.empty()) {
    const std::string_view line = text.substr(0, text.find('\n'));
    text.remove_prefix(std::min(line.size() + 1, text.size()));
    const std::string_view entry = line.substr(0, line.find_last_not_of(", \r") + 1);
    const auto read = JsonValue::Read(Format("{{}}", entry));
    if (!read) continue;
    for (const JsonMember& member : read->Members()) Take(member);
  }
}

void Preferences::Take(const JsonMember& entry) {
  const JsonValue& value = entry.value;
  if (value.IsNull()) return;
  const bool isKnown =
      value.IsText() || (value.IsInt() ? value.As<int32_t>().has_value() : value.As<float>().has_value());
  if (isKnown) {
    _entries.insert_or_assign(entry.key, value);
  } else {
    _damage = Format("\"{}\" is neither a number nor a text", entry.key);
  }
}

int32_t Preferences::GetInt(std::string_view key, int32_t fallback) const {
  CheckThread();
  const auto found = _entries.find(key);
  return found != _entries.end() && found->second.IsInt() ? found->second.Or(fallback) : fallback;
}

float Preferences::GetFloat(std::string_view key, float fallback) const {
  CheckThread();
  const auto found = _entries.find(key);
  return found != _entries.end() && !found->second.IsInt() ? found->second.Or(fallback) : fallback;
}

std::string Preferences::GetText(std::string_view key, std::string_view fallback) const {
  CheckThread();
  const auto found = _entries.find(key);
  return found != _entries.end() ? found->second.Or(std::string(fallback)) : std::string(fallback);
}

bool Preferences::Has(std::string_view key) const {
  CheckThread();
  return _entries.contains(key);
}

void Preferences::Set(std::string_view key, JsonValue value) {
  CheckThread();
  const auto [entry, isNew] = _entries.try_emplace(std::string(key));
  if (!isNew && entry->second.IsInt() == value.IsInt() && entry->second == value) return;
  entry->second = std::move(value);
  _isChanged = true;
}

void Preferences::Delete(std::string_view key) {
  CheckThread();
  const auto found = _entries.find(key);
  if (found == _entries.end()) return;
  _entries.erase(found);
  _isChanged = true;
}

void Preferences::DeleteAll() {
  CheckThread();
  _isChanged |= !_entries.empty();
  _entries.clear();
}

bool Preferences::Save() {
  CheckThread();
  if (!_isChanged) return true;
  FileResult result = _damage.empty() ? FileResult() : _file.CopyAside(_damage);
  if (result) {
    _damage.clear();
    // Write one entry per line, so that a damaged entry does not affect the others.
    JsonObject entries;
    for (const auto& [key, value] : _entries) entries.push_back({key, value});
    result = _file.Write(JsonValue(std::move(entries)).WriteIndented());
  }
  if (!result) Log::Error(result.problem);
  _isChanged = !result;
  return !_isChanged;
}

void Preferences::CheckThread() const {
  if (std::this_thread::get_id() != _thread)
    throw std::logic_error("Preferences can only be used on the thread that created them.");
}

}  // namespace engine
