#pragma once

#include "engine/ui/Painter.h"

namespace engine {

/// Draws a look of the theme on its box: the shadow, the lip (the thick lower edge), and the face with edge,
/// rim and gloss.
class LookPainter : public Painter {
  REFLECTED
 public:
  void SetLook(std::string name);
  const std::string& LookName() const { return _name; }
  /// Returns null if the theme has no such look.
  const Look* CurrentLook() const;
  /// Sets how far the face has sunk into the lip, from 0 to 1, as when a button is pressed.
  void SetSink(float fraction) { _sink = fraction; }
  float Sink() const { return _sink; }

  bool CatchesTouches() const override { return true; }
  Padding OwnPadding() const override;
  void Paint(Brush& brush, Rect area) override;

 private:
  std::string _name;
  float _sink = 0;
};

}  // namespace engine
