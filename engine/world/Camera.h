#pragma once

#include "engine/Scene.h"
#include "engine/draw/Frame.h"

namespace engine {

/// Shows the world from its object's place, onto the screen or into a picture of the interface. It looks
/// along the far side of its object: z points back to the player.
class Camera : public Component {
  WIRED
 public:
  /// The camera that shows the board or the menu: the first active one that draws on the screen.
  static Ref<Camera> Main();

  float fieldOfView = 27;
  /// A screen that is narrower than this, by its width in heights, shows more above and below instead of less
  /// at the sides.
  float leastAspect = 0;
  /// Makes room at the screen's lower end: all is drawn at this share of its size, and so many pixels higher.
  /// More of the world shows around it.
  float share = 1, lift = 0;
  bool isOrthographic = false;
  float height = 10;         // of an orthographic picture
  int order = 0;             // a higher one is drawn later
  bool keepsColour = false;  // draws over what cameras before it have drawn
  std::string layers;        // names of those it shows; all without any
  Colour top{0.243f, 0.592f, 0.961f}, bottom{0.741f, 0.922f, 1};

  /// How it sees the world now.
  engine::Lens Lens() const;
  engine::View View() const;
  Motion<float> FieldOfViewTo(float degrees, float seconds);
  /// Shows this camera in the interface instead of on the screen: what `PictureView::SetTarget` takes.
  void SetTarget(int target, Vector2 size) {
    _target = target;
    _targetSize = size;
  }

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  int _target = engine::View::kScreen;
  Vector2 _targetSize{0};
};

/// The light of a scene: the sun from one side, the sky from above, the ground's glow from below. Below the
/// same root as a camera, such as on a stage, it lights only what that camera shows.
class Sun : public Component {
  WIRED
 public:
  Vector3 from{-0.50f, 1, 0.38f};
  Vector3 sun{1.12f, 1.01f, 0.80f};
  Vector3 above{0.44f, 0.53f, 0.72f};
  Vector3 below{0.40f, 0.31f, 0.33f};
  float shadowRange = 11.5f;
  bool shadesStage = false;  // on a stage of the interface; only large ones are worth the time
  float brightness = 1;

  Lighting Light() const;
  /// A lamp that flares up or goes out.

 protected:
  void OnEnable() override;
  void OnDisable() override;
};

}  // namespace engine
