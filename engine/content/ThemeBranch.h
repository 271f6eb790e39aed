#pragma once

#include "engine/Scene.h"
#include "engine/content/Theme.h"

namespace engine {

/// Gives an object and all below it the colours of an event: `theme="race"` in a template.
class ThemeBranch : public Component {
  REFLECTED
 public:
  const std::string& ThemeName() const { return _theme; }
  void SetThemeName(std::string name) { _theme = std::move(name); }

 private:
  std::string _theme;
};

/// The theme that counts for an object: that of the nearest branch, or the common one.
const Theme& ThemeOf(const SceneObject& object);

}  // namespace engine
