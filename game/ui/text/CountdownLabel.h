#pragma once

#include <functional>
#include <string>

#include "engine/Scene.h"
#include "engine/time/DateTime.h"
#include "game/core/text/StringUtils.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// A clock that counts down, drawn anew each second, whether it can be seen or not. When the time is over, it
/// goes, unless it has a text for that; it comes back as soon as there is time again.
class CountdownLabel : public engine::Component {
  WIRED
 public:
  /// What is left; asked each second, so it captures nothing that may go before the clock.
  using TimeLeft = std::function<engine::TimeSpan()>;
  void Count(TimeLeft timeLeft);
  /// In UTC.
  void CountTo(const engine::DateTime& end);
  /// Stays as it is.
  void Stop();
  /// What is left has just changed.
  void Refresh();

  /// Each second, after the clock is drawn: for whatever else changes with the time.
  engine::Event<> onTick;
  /// The time is over. Not for one that was over from the beginning.
  engine::Event<> onEnd;

 private:
  engine::Task<> KeepTime();
  void Draw(engine::TimeSpan left);

  using Part = engine::Ref<engine::SceneObject>;
  StringUtils::TimeFormat _format = StringUtils::TimeFormat::TwoLargestDenominations;
  std::string _textWhenOver;                            // a key
  int _mostDays = 365;                                  // nobody counts more, so there is no clock
  engine::Ref<engine::Label> _label{engine::Optional};  // on this object, unless set
  Part _ongoing{engine::Optional};                      // goes with the time; this object, unless set
  Part _over{engine::Optional};                         // takes its place
  TimeLeft _timeLeft;
  bool _isOngoing = false;
  engine::CancelSource _counting{*this};
};

}  // namespace quillmoor
