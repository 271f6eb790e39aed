#include "services/publisher/FileAnalytics.h"

#include <filesystem>
#include <random>

#include "engine/files/Hash.h"
#include "engine/files/SafeFile.h"
#include "engine/time/Device.h"

namespace services {

using namespace engine;

FileAnalytics::FileAnalytics(const std::string& folder) : _path(folder + "/events.jsonl") {
  SafeFile known(folder, "analytics-id");
  if (const auto id = known.Read(); id && !id->empty()) {
    _userId = *id;
  } else {
    std::random_device chance;
    _userId = Sha256Text(Format("{} {} {}", chance(), chance(), chance())).substr(0, 24);
    if (const FileResult written = known.Write(_userId); !written) Log::Error(written.problem);
  }
  std::error_code error;
  const auto size = std::filesystem::file_size(_path, error);
  _size = error ? 0 : static_cast<size_t>(size);
  _file.open(_path, std::ios::app);
}

void FileAnalytics::WriteLine(const JsonValue& line) {
  if (_size > kLargestFile) {
    _file.close();
    std::error_code error;
    std::filesystem::rename(_path, _path + ".old", error);
    _file.open(_path, std::ios::trunc);
    _size = 0;
  }
  const std::string text = line.Write() + "\n";
  _size += text.size();
  _file << text << std::flush;
}

void FileAnalytics::TrackEvent(const std::string& name, EventProperties properties, EventProperties context) {
  JsonObject line{{"time", Device::UtcNow().ToText()}, {"event", name}, {"data", std::move(properties)}};
  if (!context.empty()) line.push_back({"context", std::move(context)});
  if (!_session.empty()) line.push_back({"session", _session});
  WriteLine(line);
}

void FileAnalytics::SetSessionValue(const std::string& name, JsonValue value) {
  JsonValue session(std::move(_session));
  session.Set(name, std::move(value));
  _session = session.Members();
}

void FileAnalytics::TrackAttribution(const std::string& token) {
  WriteLine(JsonObject{{"time", Device::UtcNow().ToText()}, {"attribution", token}});
}

}  // namespace services
