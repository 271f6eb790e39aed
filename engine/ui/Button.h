#pragma once

#include "engine/content/OperationCall.h"
#include "engine/ui/Input.h"

namespace engine {

class LookPainter;

/// Something to press. Its face sinks into its lip at once; the click comes when the finger leaves it there.
class Button : public TouchTarget {
  WIRED
 public:
  enum class State : uint8_t { Normal, Pressed, Off };

  /// Runs in the order of arrival, after what the template asks for.
  Event<> onClick;
  /// True when a finger presses it, false when the finger lets go, wherever that is.
  Event<bool> onPressed;
  /// Every click of any button, for sounds.
  static Event<Button&>& OnAnyClick();

  void SetClick(OperationCall click) { _click = std::move(click); }
  const OperationCall& ClickCall() const { return _click; }
  /// What a finger does; also for tests and keys. Nothing happens while the button is off.
  void Click();

  void SetInteractable(bool isInteractable);
  bool IsInteractable() const { return _state != State::Off; }
  State CurrentState() const { return _state; }
  /// The name of the sound that a click plays.
  const std::string& Sound() const { return _sound; }

  void OnTouchDown(Touch& touch) override;
  void OnTouchExit(Touch& touch) override;
  void OnTouchClick(Touch& touch) override;

 protected:
  void OnDisable() override;
  /// Shows that it is off, or on again. It turns grey, unless a kind of button has another way.
  virtual void ShowInteractable(bool isInteractable);
  /// What sinks into its lip.
  virtual Ref<LookPainter> Face() const;

 private:
  void SinkTo(float share);
  void LetGo();
  OperationCall _click;
  State _state = State::Normal;
  bool _isHeld = false;
  std::string _sound = "button";
  float _sinkSeconds = 0.08f;
  MotionHandle _sinking;
};

}  // namespace engine
