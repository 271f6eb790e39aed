#pragma once

#include "engine/content/ThemeBranch.h"
#include "engine/draw/PictureAtlas.h"
#include "engine/draw/Quad.h"
#include "engine/text/Typesetter.h"
#include "engine/ui/Box.h"

namespace engine {

/// What painters draw with, as the objects above them left it.
struct Brush {
  QuadList& list;
  Typesetter& type;
  const PictureAtlas& pictures;
  float opacity = 1;
  uint16_t clip = 0;
  Colour lookEdge{0.08f, 0.14f, 0.3f, 1};  // the edge of the look below, for outlines of texts
  float sink = 0;                          // how far a pressed button's face has sunk into its lip
  bool isDimmed = false;                   // out of use: greyer

  /// A quad over an area of an object, with the corners where they are on the screen.
  Quad& Add(const Matrix& world, Rect area, Quad::Kind kind);
  /// From here on nothing shows outside these corners; `radius` and `fade` are pixels.
  void ClipTo(const std::array<Vector2, 4>& corners, float radius, float fade);
  /// Pixels for one unit of the object.
  static float Scale(const Matrix& world);
};

/// Something that shows on a box: a look, a text, a picture. Several may stand on one box, in their order.
class Painter : public Component {
  WIRED
 public:
  /// The size that the contents would like, for a box that hugs them. `width` is the room there is.
  virtual Vector2 NaturalSize(float width) const;
  /// The width below which it may not shrink when a row is too narrow.
  virtual float LeastWidth() const { return NaturalSize(1e6f).x; }
  /// Room that belongs to the painter itself, such as a lip.
  virtual Padding OwnPadding() const { return {}; }
  /// True when a finger cannot reach through it to what lies behind.
  virtual bool CatchesTouches() const { return false; }
  /// May change the brush for what follows above it.
  virtual void Paint(Brush& brush, Rect area) = 0;

 protected:
  void OnEnable() override;
  void OnDisable() override;
  Box& OwnBox() const { return *_box; }
  /// The wanted size has changed.
  void SizeChanged() const;

 private:
  friend class Box;
  Ref<Box> _box;
};

/// Fades a branch, and switches its buttons off together.
class Group : public Component {
  WIRED
 public:
  float Alpha() const { return _alpha; }
  void SetAlpha(float alpha) { _alpha = alpha; }
  Motion<float> FadeTo(float alpha, float seconds);

  bool isInteractable = true;
  bool isDimming = false;   // shows greyer while it is not interactable
  bool blocksInput = true;  // false: taps go through to what lies behind
  /// Cuts off what stands outside the box.
  bool isClipping = false;
  float clipRadius = 0, clipFade = 0;

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  float _alpha = 1;
};

}  // namespace engine
