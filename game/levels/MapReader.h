#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "game/levels/MapData.h"

namespace engine {
struct ContentPlace;
}

namespace quillmoor {

/// Reads the text of a stage: settings, a legend for signs of its own, and the map itself. Each mistake is
/// reported with its line.
class MapReader {
 public:
  /// Null when anything is wrong.
  static std::shared_ptr<const MapData> Read(std::string_view address);

 private:
  explicit MapReader(std::string fileName)
      : _fileName(std::make_shared<const std::string>(std::move(fileName))) {}

  void ReadLine(std::string_view line);
  void ReadSetting(std::string_view key, std::string_view value);
  void ReadLegend(std::string_view line);
  void ReadRow(std::string_view line);
  void ReadBuses(std::string_view value);
  int NumberIn(std::string_view text, int least, int most);
  bool YesOrNo(std::string_view text);
  std::optional<BlockColor> ColorOf(std::string_view word);
  std::optional<Tile> TileOf(char sign);
  void CheckWhole();
  void Report(const std::string& text);

  enum class Part { Settings, Legend, Map } _part = Part::Settings;
  std::shared_ptr<const std::string> _fileName;
  int _line = 0;
  bool _isWrong = false;
  std::map<char, Tile> _legend;
  std::shared_ptr<MapData> _map = std::make_shared<MapData>();
};

}  // namespace quillmoor
