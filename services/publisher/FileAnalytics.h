#pragma once

#include <fstream>

#include "services/publisher/Analytics.h"

namespace services {

/// Writes each event as a line of JSON into a file that a developer can watch: `tail -f events.jsonl`.
class FileAnalytics : public Analytics {
 public:
  explicit FileAnalytics(const std::string& folder);

  using Analytics::TrackEvent;
  void TrackEvent(const std::string& name, EventProperties properties, EventProperties context) override;
  void SetSessionValue(const std::string& name, engine::JsonValue value) override;
  const std::string& UserId() const override { return _userId; }
  void TrackAttribution(const std::string& token) override;

  static constexpr size_t kLargestFile = 4 << 20;  // then a new one begins, and the former is kept

 private:
  void WriteLine(const engine::JsonValue& line);
  std::string _path, _userId;
  std::ofstream _file;
  size_t _size = 0;
  engine::JsonObject _session;
};

}  // namespace services
