#pragma once

#include "engine/ui/Painter.h"

namespace quillmoor {

/// Fills its box with one picture, over and over, that slides for ever, such as the stripes on a banner:
/// `<object width="fill" height="80"> <ScrollTexture textureName="stripes" direction="1 0" speed="0.01"/>
/// </object>`.
class ScrollTexture : public engine::Painter {
  WIRED
 public:
  void Paint(engine::Brush& brush, engine::Rect area) override;

 protected:
  void Start() override;
  void Update() override;

 private:
  std::string textureName;
  engine::Vector2 direction{1, 0};
  float speed = 0.01f;    // pictures in a sixtieth of a second
  float rotateSpeed = 0;  // turns the direction by so many degrees, once
  engine::Vector2 _textureOffset{0};
};

}  // namespace quillmoor
