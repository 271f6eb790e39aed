#include "game/board/PathFinder.h"

#include <algorithm>

namespace quillmoor {

using namespace engine;

PathFinder::PathFinder(const GridSpot::Spots& spots) {
  for (const Ref<GridSpot>& spot : spots) _columns = std::max(_columns, spot->Column() + 1);
  _places.resize(spots.size());
  for (const Ref<GridSpot>& spot : spots) {
    Place& place = _places[IndexOf(*spot)];
    place.spot = spot;
    std::ranges::transform(spot->AdjacentGridSpots(), place.neighbours.begin(),
                           [&](const Ref<GridSpot>& next) { return next ? IndexOf(*next) : kNone; });
  }
}

int PathFinder::IndexOf(const GridSpot& spot) const {
  return spot.Row() * _columns + spot.Column();
}

bool PathFinder::IsExit(int place) const {
  return dynamic_cast<const Exit*>(_places[place].spot->gridItem.Get()) != nullptr;
}

std::optional<GridSpot::Spots> PathFinder::Find(const GridSpot& start) {
  const int first = IndexOf(start);
  _cameFrom.assign(_places.size(), kNone);
  _cameFrom[first] = first;
  _queue.assign(1, first);
  for (size_t next = 0; next < _queue.size(); ++next) {
    const int here = _queue[next];
    if (IsExit(here)) {
      GridSpot::Spots way;
      for (int step = here; step != first; step = _cameFrom[step]) way.push_back(_places[step].spot);
      std::ranges::reverse(way);
      return way;
    }
    for (const int neighbour : _places[here].neighbours) {
      if (neighbour == kNone || _cameFrom[neighbour] != kNone) continue;
      if (!_places[neighbour].spot->IsSpotOpen()) continue;
      _cameFrom[neighbour] = here;
      _queue.push_back(neighbour);
    }
  }
  return {};
}

void PathFinder::CachePaths() {
  _isOpen.resize(_places.size());
  std::ranges::transform(_places, _isOpen.begin(),
                         [](const Place& place) { return place.spot->IsSpotOpen(); });
  _isConnected.assign(_places.size(), false);
  _queue.clear();
  for (int place = 0; place < std::ssize(_places); ++place) {
    if (!IsExit(place)) continue;
    _isConnected[place] = true;
    _queue.push_back(place);
  }
  for (size_t next = 0; next < _queue.size(); ++next) {
    for (const int neighbour : _places[_queue[next]].neighbours) {
      if (neighbour == kNone || _isConnected[neighbour] || !_isOpen[neighbour]) continue;
      _isConnected[neighbour] = true;
      _queue.push_back(neighbour);
    }
  }
}

bool PathFinder::HasPath(const GridSpot& start) const {
  const int first = IndexOf(start);
  return _isConnected[first] || std::ranges::any_of(_places[first].neighbours, [this](int neighbour) {
           return neighbour != kNone && _isConnected[neighbour];
         });
}

}  // namespace quillmoor
