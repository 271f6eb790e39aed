#pragma once

#include <deque>

#include "engine/Action.h"
#include "engine/animation/ClipPlayer.h"

namespace engine {

/// A flat figure made of pictures, such as a piggy bank, a pack of cards or a slot machine: it wears one of
/// its skins, single parts can change their look, and its clips play one after the other and tell what
/// happens.
class Figure : public Component {
  WIRED
 public:
  /// Parts that the skin does not name look as they did at first.
  void Wear(std::string skin);
  const std::string& Skin() const { return _skin; }
  /// Until the figure puts on another skin.
  void SetPicture(const std::string& part, std::string picture);
  void SetColour(const std::string& part, Colour colour);

  /// At once; forgets what was still to come.
  void Play(std::string clip);
  /// When the one before is over; a loop ends with its round.
  void Queue(std::string clip);
  const std::string& Clip() const { return _clip; }

  /// For clips: `<call at="0.4" operation="Tell" value="coin"/>`.
  void Tell(std::string event) { onEvent(std::move(event)); }
  Action<std::string> onEvent;
  Action<std::string> onClipOver;  // also told at the end of each round of a loop

 protected:
  void Awake() override;
  void Update() override;

 private:
  struct Part {
    Ref<class PictureView> view;
    std::string name, picture;
    Colour colour;
  };
  PictureView* Find(const std::string& part);
  void Begin(std::string clip);

  std::string _skins, _skin;
  std::vector<Part> _parts;  // as they looked at first
  std::string _clip;
  std::deque<std::string> _queue;
  float _remaining = 0;
};

}  // namespace engine
