#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/content/Mistakes.h"
#include "game/levels/MapData.h"

namespace quillmoor {

struct CellKind;

/// Reads a stage from the text that designers write. All mistakes of a file are reported with their lines,
/// and a stage with a mistake is not played.
class MapDataReader {
 public:
  /// `file` is how messages name it; the stage takes its name from it. Null when there is a mistake.
  static std::shared_ptr<const MapData> Read(std::string_view text, const std::string& file);

 private:
  enum class Section { Settings, Legend, Map };
  struct Range {
    int least, most;
  };

  explicit MapDataReader(const std::string& file);
  void ReadLine(std::string_view line);
  void ReadSetting(std::string_view key, std::string_view value);
  void ReadTray(std::string_view value);
  void ReadColors(std::string_view value);
  void ReadAvoided(std::string_view value);
  void ReadSwaps(std::string_view value);
  void ReadBuses(std::string_view value);
  void ReadTags(std::string_view value);
  void ReadScore(std::string_view value);
  void ReadSign(std::string_view line);
  void ReadRow(std::string_view line);
  void CheckWhole();

  /// Each reports its mistake and answers with a harmless value.
  int Whole(std::string_view what, std::string_view word, Range range);
  BlockColor Color(std::string_view word);
  bool YesOrNo(std::string_view word);
  template <class E>
  E Named(std::string_view kind, std::string_view word);

  /// The palette's entry for a sign; -1 for an unknown sign.
  int TypeOf(std::string_view sign);
  int AddType(char sign, TileDictionaryElement entry, std::shared_ptr<MapElement> element);
  void FillElement(MapElement& element, const CellKind& kind, int count,
                   const std::vector<std::string_view>& colors);
  void Report(std::string_view text);

  std::shared_ptr<MapData> _stage = std::make_shared<MapData>();
  engine::ContentPlace _place;
  Section _section = Section::Settings;
  std::map<std::string, int, std::less<>> _settings;  // by the line where each stands
  std::map<char, int> _types;
  std::vector<std::shared_ptr<const MapElement>> _elements;  // by the place in the palette
  bool _isSound = true;
};

}  // namespace quillmoor
