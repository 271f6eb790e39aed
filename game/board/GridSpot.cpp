#include "game/board/GridSpot.h"

#include <algorithm>

#include "game/board/items/Bomb.h"

namespace quillmoor {

using namespace engine;

COMPONENT(GridSpot, Component)

void GridSpot::Awake() {
  if (!gridItem) AssignChildGridItem();
}

void GridSpot::AssignChildGridItem() {
  gridItem = Owner().FindBelow<GridItem>();
}

std::array<Ref<GridSpot>, 4> GridSpot::AdjacentGridSpots() const {
  return {leftGridSpot, topGridSpot, rightGridSpot, bottomGridSpot};
}

std::array<Ref<GridSpot>, 4> GridSpot::DiagonalGridSpots() const {
  return {topLeftGridSpot, topRightGridSpot, bottomLeftGridSpot, bottomRightGridSpot};
}

std::array<Ref<GridSpot>, 8> GridSpot::AllAdjacentGridSpots() const {
  return {leftGridSpot,    topGridSpot,      rightGridSpot,      bottomGridSpot,
          topLeftGridSpot, topRightGridSpot, bottomLeftGridSpot, bottomRightGridSpot};
}

Ref<GridSpot> GridSpot::Item(Direction direction) const {
  const auto index = static_cast<size_t>(direction);
  return index < 4 ? AdjacentGridSpots()[index] : Ref<GridSpot>();
}

bool GridSpot::IsNextTo(const GridSpot& other) const {
  return std::ranges::any_of(AdjacentGridSpots(),
                             [&](const Ref<GridSpot>& spot) { return spot.Get() == &other; });
}

bool GridSpot::IsSpotOpen() const {
  const GridItem* item = gridItem.Get();
  return !item || dynamic_cast<const Exit*>(item) || dynamic_cast<const Bomb*>(item);
}

std::string GridSpot::ToString() const {
  return Format("{} ({}, {})", Owner().Name(), _column, _row);
}

}  // namespace quillmoor
