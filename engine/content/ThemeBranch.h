#pragma once

#include "engine/Scene.h"
#include "engine/content/Theme.h"

namespace engine {

/// Applies a theme to its object and everything below it. Templates write it as `theme="race"`.
class ThemeBranch : public Component {
  REFLECTED
 public:
  const std::string& ThemeName() const { return _theme; }
  void SetThemeName(std::string name) { _theme = std::move(name); }

 private:
  std::string _theme;
};

/// Returns the theme of an object: that of the nearest `ThemeBranch` on it or above it, or the common one.
const Theme& ThemeOf(const SceneObject& object);

}  // namespace engine
