#include "engine/content/ThemeBranch.h"

namespace engine {

COMPONENT(ThemeBranch, Component, _theme)

const Theme& ThemeOf(const SceneObject& object) {
  // Every look and text asks, so this compares classes instead of casting.
  for (const SceneObject* above = &object; above; above = above->Parent().Get()) {
    for (const auto& component : above->Components()) {
      if (&component->ClassOf() == &ThemeBranch::Class()) {
        return Theme::Named(static_cast<const ThemeBranch&>(*component).ThemeName());
      }
    }
  }
  return Theme::Named("");
}

}  // namespace engine
