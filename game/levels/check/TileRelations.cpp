#include "game/levels/check/TileRelations.h"

#include <algorithm>
#include <string>

namespace quillmoor {

namespace {

struct Direction {
  std::string_view name;
  int right, down;
};
constexpr std::array<Direction, 4> kDirections = {
    {{"Down", 0, 1}, {"Left", -1, 0}, {"Right", 1, 0}, {"Up", 0, -1}}};

}  // namespace

void AddNew(Cells& cells, const Tile* cell) {
  if (cell && std::ranges::find(cells, cell) == cells.end()) cells.push_back(cell);
}

void AddNew(Cells& cells, const Cells& more) {
  for (const Tile* cell : more) AddNew(cells, cell);
}

bool TileRelations::Contains(const Tile* tile, std::string_view partOfName) const {
  return tile && _map.NameOf(*tile).find(partOfName) != std::string::npos;
}

std::array<const Tile*, 4> TileRelations::Neighbours(const Tile& tile) const {
  std::array<const Tile*, 4> neighbours;
  std::ranges::transform(kDirections, neighbours.begin(),
                         [&](const Direction& to) { return At(tile, to.right, to.down); });
  return neighbours;
}

bool TileRelations::IsPointedAt(const Tile& tile, std::string_view kind) const {
  return std::ranges::any_of(kDirections, [&](const Direction& to) {
    return Contains(At(tile, -to.right, -to.down), std::string(kind) + std::string(to.name));
  });
}

bool TileRelations::IsTileOpen(const Tile* tile) const {
  return tile && !Contains(tile, "Wall") && !Contains(tile, "Pipe") && !IsPointedAt(*tile, "Pin");
}

bool TileRelations::IsBlock(const Tile* tile) const {
  return tile && (Contains(tile, "Block") || Contains(tile, "Barrel") || Contains(tile, "Pinata") ||
                  Contains(tile, "Ice") || IsPointedAt(*tile, "Pipe"));
}

bool TileRelations::IsTraversable(const Tile& tile) const {
  for (const std::string_view kind : {"Barrel", "Ice"}) {
    Cells visited;
    if (Contains(&tile, kind) && !IsTraversable(tile, kind, visited)) return false;
  }
  return true;
}

bool TileRelations::IsTraversable(const Tile& tile, std::string_view kind, Cells& visited) const {
  int hits = 0;
  for (const Tile* neighbour : Neighbours(tile)) {
    if (!IsTileOpen(neighbour)) continue;
    if (!Contains(neighbour, kind)) {
      hits += IsBlock(neighbour) ? 1 : 0;
    } else if (std::ranges::find(visited, neighbour) == visited.end()) {
      visited.push_back(neighbour);
      hits += IsTraversable(*neighbour, kind, visited) ? 1 : 0;
    }
  }
  return hits >= _map.GetTileType(tile).count;
}

Cells TileRelations::FindAllConnectedGlue(const Tile& tile) const {
  if (!Contains(&tile, "Glue")) return {};
  Cells group = {&tile};
  for (size_t i = 0; i < group.size(); ++i) AddNew(group, FindAdjacentTilesWithName(*group[i], "BlockGlued"));
  return group;
}

Cells TileRelations::FindAdjacentTilesWithName(const Tile& tile, std::string_view name) const {
  Cells found;
  for (const Tile* neighbour : Neighbours(tile)) {
    if (neighbour && _map.DoesTileMatchName(*neighbour, name)) found.push_back(neighbour);
  }
  return found;
}

Cells TileRelations::GetKeysForLock(const Tile& lock) const {
  Cells keys = _map.GetTilesWithName("Key");
  const int index = _map.GetTileType(lock).count;
  std::erase_if(keys, [&](const Tile* key) { return _map.GetTileType(*key).count != index; });
  return keys;
}

const Tile* TileRelations::GetLockForKey(const Tile& key) const {
  for (const Tile* lock : _map.GetTilesWithName("Lock")) {
    if (_map.GetTileType(*lock).count == _map.GetTileType(key).count) return lock;
  }
  return nullptr;
}

TileRelations::Pin TileRelations::PinOfHead(const Tile& head) const {
  const auto direction = std::ranges::find_if(
      kDirections, [&](const Direction& to) { return _map.NameOf(head).ends_with(to.name); });
  const auto [name, right, down] = *direction;
  return {&head, At(head, right, down), At(head, 2 * right, 2 * down), At(head, -right, -down)};
}

const Tile* TileRelations::GetPinHeadForTip(const Tile& tip) const {
  for (const auto& [name, right, down] : kDirections) {
    const Tile* head = At(tip, -2 * right, -2 * down);
    if (Contains(head, "Pin" + std::string(name))) return head;
  }
  return nullptr;
}

Cells TileRelations::GetPinsPulledByTile(const Tile& tile) const {
  Cells heads;
  for (const auto& [name, right, down] : kDirections) {
    const Tile* head = At(tile, right, down);
    if (Contains(head, "Pin" + std::string(name))) heads.push_back(head);
  }
  return heads;
}

}  // namespace quillmoor
