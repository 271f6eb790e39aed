#pragma once

#include <map>

#include "engine/animation/Clip.h"

namespace engine {

/// States with their clips, and the conditions under which one follows another. Written as text:
/// `<state name="idle" clip="block-idle"> <go to="walk" when="speed above 0.1" blend="0.15"/> </state>`.
struct StateMachine {
  struct Condition {
    enum class Kind : uint8_t { Is, IsNot, Above, Below } kind = Kind::Is;
    std::string value;
    float number = 1;
  };
  struct Way {
    std::string to;
    std::vector<Condition> conditions;  // all must hold
    std::string trigger;                // or this one was pulled
    bool isAtEnd = false;               // or the clip has ended
    float blend = 0;
  };
  struct State {
    std::string name, clip;
    std::string from;  // the value that tells at which point of its cycle it begins (0 to 1)
    float speed = 1;
    std::vector<Way> ways;
  };

  static std::shared_ptr<const StateMachine> Load(std::string_view address);

  std::map<std::string, float, std::less<>> values;  // with their first value
  std::vector<std::string> triggers;
  std::vector<State> states;
  std::vector<Way> anywhere;
  std::string start;
  const State* Find(std::string_view name) const;
};

/// Chooses the clips of a figure by what the game tells about it.
class Animator : public Component {
  WIRED
 public:
  void SetValue(std::string_view name, float value);
  void SetValue(std::string_view name, bool value) { SetValue(name, value ? 1.0f : 0.0f); }
  void SetValue(std::string_view name, int value) { SetValue(name, static_cast<float>(value)); }
  float Value(std::string_view name) const;
  void Trigger(std::string_view name);
  void ResetTrigger(std::string_view name);
  /// In place of all that still wait: what was told last counts.
  void TriggerInstead(std::string_view name);

  /// At once, from any point of its cycle (0 to 1).
  void Play(std::string_view state, float from = 0, float blend = 0);
  const std::string& CurrentState() const;
  float StateLength() const;
  /// 0 when there is no such state.
  float LengthOf(std::string_view state) const;
  float speed = 1;
  /// Moves on by so much, whatever the clock says.
  void MoveOn(float seconds);
  /// As on its first day, for figures that are used again.
  void Restart();

 protected:
  void Awake() override;
  void LateUpdate() override { MoveOn(Clock::Frame()); }

 private:
  bool MayGo(const StateMachine::Way& way) const;
  bool FollowWay(const std::vector<StateMachine::Way>& ways);
  void Enter(std::string_view state, float blend);
  std::string _states;
  std::shared_ptr<const StateMachine> _machine;
  const StateMachine::State* _state = nullptr;
  std::map<std::string, float, std::less<>> _values;
  std::vector<std::string> _triggers;
  ClipPose _pose;
  float _time = 0, _blend = 0, _blended = 0;
};

}  // namespace engine
