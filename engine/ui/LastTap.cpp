#include "engine/ui/LastTap.h"

#include <optional>

#include "engine/ui/Interface.h"
#include "engine/ui/TouchSearch.h"

namespace engine {

namespace {

constexpr double kQuick = 0.5;  // seconds between hurried taps; whoever taps so takes as long to stop
constexpr float kNear = 100;    // canvas units

/// What a finger is meant for, whether that answers just now or not: a button, a window's face or the board.
struct Aim {
  LifeWatch target;
  bool isBoard = true;

  static Aim At(Vector2 place) {
    const Ref<Box> box = TouchSearch::Seen(place);
    const Ref<TouchTarget> target = box ? TouchSearch::TargetOf(box->Owner()) : Ref<TouchTarget>();
    return {target ? LifeWatch(*target) : LifeWatch(), !box};
  }
  /// A window's face, or the curtain before a level.
  bool AnswersNobody() const { return !isBoard && target == LifeWatch(); }
  bool operator==(const Aim&) const = default;
};

struct Last {
  int number = 0;  // none: 0
  Vector2 place{0};
  std::optional<Aim> aim;  // none once it is done
  Aim there;               // what lies there now ...
  double since = 0;        // ... and from when on
  double time = 0;         // of the latest tap there, heard or not
} last;

/// Quick taps at one place, heard or not.
struct Series {
  Vector2 place{0};
  double began = 0, time = -kQuick;  // of the first and of the latest one
} series;

bool IsNear(Vector2 place, Vector2 other) {
  return glm::distance(place, other) < kNear * Interface::Current().Unit();
}

void Count(Vector2 place, double time) {
  const bool goesOn = time < series.time + kQuick && IsNear(place, series.place);
  series = {place, goesOn ? series.began : time, time};
}

void LookAgain() {
  Interface::Current().LayOut();
  const Aim now = Aim::At(last.place);
  if (std::exchange(last.there, now) != now) last.since = Clock::RealNow();
}

Task<> Watch(int number) {
  while (true) {
    co_await EndOfFrame();
    if (last.number != number) co_return;
    LookAgain();
  }
}

/// Whoever has missed a button that is still there hits it now, and whoever has tapped on a curtain that
/// fades means the block behind it.
bool MeansTheSame(Vector2 place) {
  const Aim aim = Aim::At(place);
  return last.there == *last.aim || aim == *last.aim || (aim.isBoard && last.aim->AnswersNobody());
}

}  // namespace

void LastTap::Begin(Vector2 place, double time) {
  static int taps = 0;
  last = {};
  if (!Interface::Exists()) return;
  const Aim aim = Aim::At(place);
  last = {.number = ++taps, .place = place, .aim = aim, .there = aim, .time = time};
  Watch(last.number).Forget();
}

void LastTap::Forget() {
  last = {};
  series = {};
}

void LastTap::End() {
  last.aim.reset();
  last.since = Clock::RealNow();
}

bool LastTap::HasHit(const TouchTarget& button) {
  return last.aim && last.aim->target == LifeWatch(button);
}

bool LastTap::IsFollowedBy(Vector2 place, double time) {
  constexpr double kUnseen = 0.25;  // seconds: nobody taps on what they see sooner
  constexpr double kPatience = 3;   // for the rest after which a price is tapped once more
  if (!Interface::Exists()) return false;
  Count(place, time);
  if (!last.number || !IsNear(place, last.place)) return false;
  LookAgain();
  const bool isMeant = last.aim && MeansTheSame(place);
  const double former = std::exchange(last.time, time), hurried = last.aim ? kQuick : kPatience;
  return !isMeant && time < last.since + (time < former + kQuick ? hurried : kUnseen);
}

double LastTap::TappingSince() {
  const double now = Clock::RealNow();
  return now < series.time + kQuick ? series.began : now;
}

}  // namespace engine
