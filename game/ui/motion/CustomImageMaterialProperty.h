#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/Scene.h"

namespace quillmoor {

/// A number of a picture that comes up by chance: "rotateSpeed:0:360" is from 0 up to, but without, 360.
struct CustomizableMaterialProperty {
  std::string propertyID;
  int32_t from = 0, end = 1;

  std::string ToText() const;
  bool FromText(std::string_view text);
};

/// Lets no two pictures of a kind look alike. Each time one is made, it draws some of its numbers by chance.
class CustomImageMaterialProperty : public engine::Component {
  WIRED
 protected:
  void Awake() override;

 private:
  std::vector<CustomizableMaterialProperty> customizableMaterialProperty;
};

}  // namespace quillmoor
