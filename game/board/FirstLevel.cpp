#include "game/board/FirstLevel.h"

#include <deque>

#include "engine/content/Template.h"
#include "engine/physics/Physics.h"
#include "engine/sound/SoundDevice.h"
#include "engine/ui/Input.h"
#include "engine/world/Camera.h"
#include "engine/world/WorldLabel.h"
#include "game/board/BlockFigure.h"
#include "game/board/BoardRim.h"

namespace quillmoor {

using namespace engine;

COMPONENT(FirstLevel, Component, _rows, _gates, _tray, _board)
OPERATIONS(FirstLevel, OpenSettings, UseBooster)

namespace {

constexpr size_t kSlots = 7;
constexpr float kSlotStep = 1.06f, kTrayAhead = 3;
constexpr float kCellsASecond = 8;

Colour ColourOf(char letter) {
  static const std::map<char, const char*> kColours = {{'r', "#FF4A55"}, {'o', "#FF8B22"}, {'y', "#FFCB1F"},
                                                       {'g', "#47C93A"}, {'b', "#27A4FF"}, {'p', "#A45BFA"}};
  return *Colour::FromHtml(kColours.at(letter));
}

}  // namespace

void FirstLevel::Awake() {
  std::set<CellPlace> cells, gates;
  for (int row = 0; row < static_cast<int>(_rows.size()); ++row) {
    for (int column = 0; column < static_cast<int>(_rows[row].size()); ++column) {
      if (_rows[row][column] == '.') continue;
      cells.insert({column, row});
      BuildCell({column, row}, _rows[row][column]);
    }
  }
  for (const int gate : _gates) gates.insert({gate, static_cast<int>(_rows.size()) - 1});
  BoardRim::Build(_board, PlaceOf({0, 0}) - Vector3(0.5f, 0, 0.5f), cells, gates);
  BuildPaths();
  BuildTray();
  ShowWhoCanGo();
}

Vector3 FirstLevel::PlaceOf(CellPlace place) const {
  const float width = static_cast<float>(_rows.front().size()), depth = static_cast<float>(_rows.size());
  return {static_cast<float>(place.column) + 0.5f - width / 2, 0,
          static_cast<float>(place.row) + 0.5f - depth / 2};
}

Vector3 FirstLevel::SlotPlace(size_t slot) const {
  const float front = static_cast<float>(_rows.size()) / 2;
  return {(static_cast<float>(slot) - (kSlots - 1) / 2.0f) * kSlotStep, 0, front + kTrayAhead};
}

SceneObject& FirstLevel::PutModel(const std::string& model, Vector3 place) {
  SceneObject& object = SceneObject::Create(model, _board);
  object.Add<ModelView>().SetModel("models/" + model);
  object.Transform().SetLocalPosition(place);
  object.SetActive(true);
  return object;
}

Ref<BlockFigure> FirstLevel::MakeBlock(char colour, Vector3 place) {
  SceneObject& block = Template::Load("board/block")->MakeCopy(_board);
  block.Transform().SetLocalPosition(place);
  const Ref<BlockFigure> figure = block.Find<BlockFigure>();
  figure->SetColour(ColourOf(colour));
  block.SetActive(true);
  return figure;
}

void FirstLevel::BuildCell(CellPlace place, char kind) {
  const Vector3 middle = PlaceOf(place);
  const bool isOwn = kind == 'K' || kind == 'L';
  SceneObject& floor = PutModel(isOwn                            ? "floor-own"
                                : (place.column + place.row) % 2 ? "floor-light"
                                                                 : "floor-dark",
                                middle);
  floor.Find<ModelView>()->castsShadow = false;
  if (isOwn) floor.Find<ModelView>()->colour = *Colour::FromHtml("#FFA9D2");
  switch (kind) {
    case 'F':
      _free.insert(place);
      break;
    case 'K':
      Template::Load("board/key")->Show(_board).Transform().SetLocalPosition(middle);
      break;
    case 'L':
      Template::Load("board/lock")->Show(_board).Transform().SetLocalPosition(middle);
      break;
    case 'I': {
      const Ref<BlockFigure> frozen = MakeBlock('r', middle);
      frozen->SetMood(BlockFigure::Mood::Asleep);
      frozen->Transform().SetLocalScale(0.88f);
      Template::Load("board/ice")->Show(_board).Transform().SetLocalPosition(middle);
      break;
    }
    case '2':
    case '3': {
      SceneObject& barrel = Template::Load("board/barrel")->Show(_board);
      barrel.Transform().SetLocalPosition(middle);
      barrel.FindBelow<WorldLabel>()->SetText(std::string(1, kind));
      break;
    }
    default:
      _blocks[place] = {kind, MakeBlock(kind, middle)};
  }
}

void FirstLevel::BuildPaths() {
  const int front = static_cast<int>(_rows.size());
  for (const int gate : _gates) {
    for (int step = 0; step < 2; ++step) {
      const Vector3 middle = PlaceOf({gate, front}) + Vector3(0, 0, 0.05f + 1.1f * static_cast<float>(step));
      PutModel("path", middle);
      PutModel("path-arrow", middle + Vector3(0, 0, 0.35f - 0.55f * static_cast<float>(step)));
    }
  }
}

void FirstLevel::BuildTray() {
  for (size_t slot = 0; slot < kSlots; ++slot) {
    const bool isEnd = slot == 0 || slot == kSlots - 1;
    PutModel("tray-slot", SlotPlace(slot));
    SceneObject& piece = PutModel(isEnd ? "tray-end" : "tray-middle", SlotPlace(slot));
    if (slot == kSlots - 1) piece.Transform().SetLocalAngles({0, 180, 0});
  }
  for (const char colour : _tray) {
    const Ref<BlockFigure> figure = MakeBlock(colour, SlotPlace(_slots.size()));
    figure->facePitch = 54;
    figure->SetMood(BlockFigure::Mood::Awake);
    _slots.push_back({colour, figure});
  }
}

std::vector<CellPlace> FirstLevel::WayOut(CellPlace from) const {
  std::map<CellPlace, CellPlace> cameFrom{{from, from}};
  std::deque<CellPlace> next{from};
  while (!next.empty()) {
    const CellPlace place = next.front();
    next.pop_front();
    const bool isFront = place.row == static_cast<int>(_rows.size()) - 1;
    if (isFront && std::ranges::find(_gates, place.column) != _gates.end()) {
      std::vector<CellPlace> way{{place.column, place.row + 1}};
      for (CellPlace step = place; step != from; step = cameFrom[step]) way.insert(way.begin(), step);
      return way;
    }
    const CellPlace around[] = {{place.column, place.row + 1},
                                {place.column - 1, place.row},
                                {place.column + 1, place.row},
                                {place.column, place.row - 1}};
    for (const CellPlace& neighbour : around) {
      if (_free.contains(neighbour) && cameFrom.emplace(neighbour, place).second) next.push_back(neighbour);
    }
  }
  return {};
}

void FirstLevel::ShowWhoCanGo() {
  for (auto& [place, block] : _blocks) {
    const bool canGo = !WayOut(place).empty();
    const int dream = (place.column * 5 + place.row * 3) % 7;
    const auto mood = canGo       ? BlockFigure::Mood::Awake
                      : dream % 2 ? BlockFigure::Mood::Bored
                                  : BlockFigure::Mood::Asleep;
    if (block.figure->CurrentMood() != mood) block.figure->SetMood(mood);
    block.figure->SetSnoring(!canGo && (place.column * 5 + place.row * 3) % 14 == 0);
  }
}

void FirstLevel::Update() {
  const Ref<Camera> camera = Camera::Main();
  if (!Input::WentDown() || !camera || Input::IsInterfaceAt(Input::Place())) return;
  const auto hit = Physics::RayCast(camera->Lens().RayAt(Input::Place()), 100, LayerBit("Block"));
  if (!hit) return;
  const Ref<BlockFigure> tapped = hit->collider->Owner().FindAbove<BlockFigure>();
  for (const auto& [place, block] : _blocks) {
    if (block.figure != tapped) continue;
    Tap(place);
    return;
  }
}

bool FirstLevel::Tap(CellPlace place) {
  const auto found = _blocks.find(place);
  if (found == _blocks.end()) return false;
  const std::vector<CellPlace> way = WayOut(place);
  if (way.empty() || _slots.size() >= kSlots) {
    SoundDevice::Current()->Play("sounds/refuse");
    found->second.figure->Refuse();
    return false;
  }
  SoundDevice::Current()->Play("sounds/tap");
  const Block block = found->second;
  _blocks.erase(found);
  _free.insert(place);
  ShowWhoCanGo();
  WalkToTray(block, way).Forget();
  return true;
}

Task<> FirstLevel::WalkToTray(Block block, std::vector<CellPlace> way) {
  co_await CancelledBy(Life());
  // It stands behind the last of its colour; the others make room at once.
  const auto last = std::ranges::find(_slots.rbegin(), _slots.rend(), block.colour, &Block::colour);
  _slots.insert(last == _slots.rend() ? _slots.end() : last.base(), block);
  std::vector<Vector3> places;
  for (const CellPlace& step : way) places.push_back(PlaceOf(step));
  places.back().z += 0.6f;
  CloseRanks();
  co_await block.figure->Walk(places, kCellsASecond);
  const auto own = std::ranges::find(_slots, block.figure, &Block::figure);
  co_await block.figure->JumpTo(SlotPlace(own - _slots.begin()), 0.9f, 0.3f);
  SoundDevice::Current()->Play("sounds/slot");
  CloseRanks();
  MergeThree();
}

void FirstLevel::CloseRanks() {
  for (size_t i = 0; i < _slots.size(); ++i) {
    SceneTransform& place = _slots[i].figure->Transform();
    const bool isInTray = place.Position().z > SlotPlace(0).z - 0.01f;
    if (isInTray && place.Position() != SlotPlace(i)) {
      place.MoveTo(SlotPlace(i), 0.16f).Ease(Ease::OutBack).Play();
    }
  }
}

void FirstLevel::MergeThree() {
  for (size_t i = 0; i + 2 < _slots.size(); ++i) {
    const auto first = _slots.begin() + static_cast<std::ptrdiff_t>(i);
    const bool isAlike = first[0].colour == first[1].colour && first[0].colour == first[2].colour;
    const bool isThere = std::all_of(first, first + 3, [this](const Block& block) {
      return block.figure->Transform().Position().z > SlotPlace(0).z - 0.01f;
    });
    if (!isAlike || !isThere) continue;
    for (auto block = first; block != first + 3; ++block) {
      block->figure->Pop().Forget();
      block->figure->CallLater("gone", 0.4f,
                               [figure = block->figure] { Destroy(Ref<SceneObject>(figure->Owner())); });
    }
    SoundDevice::Current()->Play("sounds/match-1");
    SceneObject& stars = Template::Load("board/merge")->Show(_board);
    stars.Transform().SetLocalPosition(SlotPlace(i + 1) + Vector3(0, 0.6f, 0));
    _slots.erase(first, first + 3);
    CallLater("close ranks", 0.3f, [this] { CloseRanks(); });
    return;
  }
}

void FirstLevel::OpenSettings() {
  if (_settings) return;
  _settings = Template::Load("settings/settings")->Show();
}

void FirstLevel::UseBooster(int) {}

}  // namespace quillmoor
