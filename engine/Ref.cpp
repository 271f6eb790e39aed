#include "engine/Ref.h"

#include <deque>
#include <utility>
#include <vector>

#include "engine/Cancel.h"

namespace engine {

namespace {
// Never destroyed, because objects with static lifetime may give their marks back at the very end.
struct Marks {
  std::deque<LifeSlot> all;
  std::vector<LifeSlot*> free;
};
Marks& AllMarks() {
  static Marks& marks = *new Marks;
  return marks;
}
}  // namespace

LifeSlot* LifeSlot::Take() {
  Marks& marks = AllMarks();
  if (marks.free.empty()) return &marks.all.emplace_back(LifeSlot{1});
  LifeSlot* mark = marks.free.back();
  marks.free.pop_back();
  return mark;
}

void LifeSlot::GiveBack(LifeSlot* mark) {
  ++mark->generation;
  AllMarks().free.push_back(mark);
}

LifeSlot* LifeSlot::OptionalNone() {
  static LifeSlot none{UINT32_MAX};
  return &none;
}

CancelToken Tracked::Life() const {
  if (!_life) {
    _life = std::make_shared<CancelState>();
    if (!IsAlive()) _life->Cancel();
  }
  return CancelToken(_life);
}

void Tracked::CancelLife() {
  if (_life) _life->Cancel();
}

void Tracked::EndLife() {
  if (!_mark) return;
  LifeSlot::GiveBack(std::exchange(_mark, nullptr));
  CancelLife();
}

}  // namespace engine
