#include "engine/Ref.h"

#include <deque>
#include <utility>
#include <vector>

#include "engine/Cancel.h"

namespace engine {

namespace {
// Never destroyed, because objects with static lifetime may return their slots at the very end.
struct Slots {
  std::deque<LifeSlot> all;
  std::vector<LifeSlot*> free;
};
Slots& AllSlots() {
  static Slots& slots = *new Slots;
  return slots;
}
}  // namespace

LifeSlot* LifeSlot::Take() {
  Slots& slots = AllSlots();
  if (slots.free.empty()) return &slots.all.emplace_back(LifeSlot{1});
  LifeSlot* slot = slots.free.back();
  slots.free.pop_back();
  return slot;
}

void LifeSlot::GiveBack(LifeSlot* slot) {
  ++slot->generation;
  AllSlots().free.push_back(slot);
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
  if (!_slot) return;
  LifeSlot::GiveBack(std::exchange(_slot, nullptr));
  CancelLife();
}

}  // namespace engine
