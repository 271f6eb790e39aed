#include "game/levels/MapReader.h"

#include <array>
#include <charconv>

#include "engine/Format.h"
#include "engine/content/Catalogue.h"
#include "engine/content/Mistakes.h"
#include "engine/content/Words.h"
#include "game/board/BlockColor.h"
#include "game/board/BusData.h"
#include "game/board/Colors.h"

namespace quillmoor {

using namespace engine;

namespace {

constexpr std::array<std::string_view, 11> kColors = {
    "-", "blue", "orange", "red", "green", "magenta", "purple", "yellow", "teal", "brown", "white"};
constexpr std::array<std::string_view, 5> kDifficulties = {"unknown", "easy", "medium", "hard", "superhard"};
constexpr std::array<std::string_view, 23> kKinds = {
    "Barrel",   "Block",  "BlockGlued", "Bomb",     "Box",       "Crane",     "Empty",   "Exit",
    "Ice",      "Key",    "LineBlast",  "Lock",     "Pinata",    "PinUp",     "PinDown", "PinLeft",
    "PinRight", "PipeUp", "PipeDown",   "PipeLeft", "PipeRight", "Propeller", "Wall"};
constexpr std::array<std::string_view, 13> kSettings = {
    "tray", "colors", "avoid",      "difficulty", "hard",   "superhard", "swaps",
    "bus",  "buses",  "busShuffle", "tags",       "legend", "map"};

}  // namespace

std::shared_ptr<const MapData> MapReader::Read(std::string_view address) {
  const auto file = Catalogue::Find(address);
  if (!file) return nullptr;
  MapReader reader(Catalogue::NameOf(*file));
  reader._map->name = file->stem();
  const std::string content = Catalogue::ReadText(*file);
  for (std::string_view rest = content; !rest.empty();) {
    const size_t end = std::min(rest.find('\n'), rest.size());
    ++reader._line;
    reader.ReadLine(rest.substr(0, std::min(end, rest.find("//"))));
    rest.remove_prefix(std::min(end + 1, rest.size()));
  }
  reader.CheckWhole();
  return reader._isWrong ? nullptr : reader._map;
}

void MapReader::Report(const std::string& text) {
  _isWrong = true;
  Mistakes::Report({_fileName, _line}, text);
}

void MapReader::ReadLine(std::string_view line) {
  if (Trimmed(line).empty()) return;
  if (line.starts_with(' ')) {
    if (_part == Part::Legend) return ReadLegend(line);
    if (_part == Part::Map) return ReadRow(line);
    return Report("This line is indented, but it stands neither in the legend nor in the map.");
  }
  const size_t colon = line.find(':');
  if (colon == std::string_view::npos) return Report("A setting has a colon after its name.");
  ReadSetting(Trimmed(line.substr(0, colon)), Trimmed(line.substr(colon + 1)));
}

void MapReader::ReadSetting(std::string_view key, std::string_view value) {
  _part = key == "legend" ? Part::Legend : key == "map" ? Part::Map : Part::Settings;
  if (_part != Part::Settings) return;
  if (key == "tags") {
    _map->isTutorial = value.find("tutorial") != std::string_view::npos;
  } else if (key == "tray") {
    _map->traySize = NumberIn(value, 3, 12);
  } else if (key == "colors") {
    _map->randomColorsCount = NumberIn(value, 1, Colors::BlockColorsAmount);
  } else if (key == "avoid") {
    for (const std::string_view word : SplitWords(value)) {
      if (const auto color = ColorOf(word))
        _map->randomDisallowedColors = _map->randomDisallowedColors | *color;
    }
  } else if (key == "difficulty") {
    const auto found = std::ranges::find(kDifficulties, value);
    if (found == kDifficulties.end()) return Report(UnknownName("difficulty", value, kDifficulties));
    _map->stageDifficulty = static_cast<EDesignerDifficulty>(found - kDifficulties.begin());
  } else if (key == "hard") {
    _map->isHard = YesOrNo(value);
  } else if (key == "superhard") {
    _map->isSuperHard = YesOrNo(value);
  } else if (key == "swaps") {
    const auto words = SplitWords(value);
    if (words.size() != 3 || words[1] != "range") return Report("Write swaps like this: 4 range 3");
    _map->swapCount = NumberIn(words[0], 0, 200);
    _map->swapRange = NumberIn(words[2], 1, 20);
  } else if (key == "bus") {
    _map->busLevel = YesOrNo(value);
  } else if (key == "buses") {
    ReadBuses(value);
  } else if (key == "busShuffle") {
    _map->busesRandomColorsShuffle = YesOrNo(value);
  } else {
    Report(UnknownName("setting", key, kSettings));
  }
}

void MapReader::ReadBuses(std::string_view value) {
  for (const std::string_view bus : SplitAt(value, ',')) {
    const auto words = SplitWords(bus);
    if (words.size() != 2) return Report("Write buses like this: red 3, - 3");
    if (const auto color = ColorOf(words[0])) _map->busesLine.push_back({*color, NumberIn(words[1], 1, 6)});
  }
}

void MapReader::ReadLegend(std::string_view line) {
  const auto words = SplitWords(line);
  if (words.size() < 3 || words[0].size() != 1 || words[1] != "=") {
    return Report("Write a sign like this: B = Barrel 2");
  }
  Tile tile;
  tile.prefabName = words[2];
  if (std::ranges::find(kKinds, words[2]) == kKinds.end())
    return Report(UnknownName("kind", words[2], kKinds));
  size_t next = 3;
  if (next < words.size() && std::isdigit(words[next][0])) tile.count = NumberIn(words[next++], 0, 99);
  for (; next < words.size(); ++next) {
    if (words[next].starts_with("draw=")) continue;
    if (const auto color = ColorOf(words[next])) tile.colors.push_back(*color);
  }
  if (!_legend.emplace(words[0][0], tile).second) Report(Format("The sign \"{}\" stands twice.", words[0]));
}

void MapReader::ReadRow(std::string_view line) {
  std::vector<Tile> row;
  for (const std::string_view word : SplitWords(line)) {
    const auto tile = word.size() == 1 ? TileOf(word[0]) : std::nullopt;
    if (!tile) return Report(Format("\"{}\" is no sign of a cell; the legend can give it a meaning.", word));
    row.push_back(*tile);
  }
  if (!_map->rows.empty() && row.size() != _map->rows.front().size()) {
    Report(Format("This row has {} cells, the first one has {}.", row.size(), _map->rows.front().size()));
  }
  _map->rows.push_back(std::move(row));
}

std::optional<Tile> MapReader::TileOf(char sign) {
  const auto own = _legend.find(sign);
  if (own != _legend.end()) return own->second;
  switch (sign) {
    case '.':
      return Tile{};
    case '#':
      return Tile{"Wall"};
    case 'E':
      return Tile{"Exit"};
    case 'o':
      return Tile{"Block"};
    case 'g':
      return Tile{"BlockGlued"};
    case 'x':
      return Tile{"Box"};
    default:
      break;
  }
  if (!std::isdigit(sign)) return {};
  const int color = sign == '0' ? Colors::BlockColorsAmount : sign - '0';
  return Tile{"Block", 0, {Colors::GetColorEnum(color - 1)}};
}

std::optional<BlockColor> MapReader::ColorOf(std::string_view word) {
  const auto found = std::ranges::find(kColors, word);
  if (found != kColors.end()) return Colors::GetColorEnum(static_cast<int>(found - kColors.begin()) - 1);
  Report(UnknownName("colour", word, kColors));
  return {};
}

int MapReader::NumberIn(std::string_view text, int least, int most) {
  int number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error == std::errc() && end == text.data() + text.size() && number >= least && number <= most)
    return number;
  Report(Format("\"{}\" is no number from {} to {}.", text, least, most));
  return least;
}

bool MapReader::YesOrNo(std::string_view text) {
  if (text != "yes" && text != "no") Report(Format("\"{}\" is neither yes nor no.", text));
  return text == "yes";
}

void MapReader::CheckWhole() {
  if (_map->rows.empty()) return Report("This stage has no map.");
  if (_map->CountTilesWithName("Exit") == 0) Report("No block can leave this stage: it has no exit.");
  if (_map->blockCount() == 0) Report("This stage has no blocks.");
}

}  // namespace quillmoor
