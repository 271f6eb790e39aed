#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/Scene.h"

namespace engine {

/// A screen or a part of one as a designer wrote it. Each copy has its own objects, wired to each other.
class Template {
 public:
  /// The template at an address of the catalogue, such as "ui/window". One that cannot be read is logged with
  /// file and line; a visible placeholder stands in for it.
  static std::shared_ptr<const Template> Load(std::string_view address);

  /// A copy, wired and switched off, so that the caller can still set it up: `copy.SetActive(true)` wakes it.
  SceneObject& MakeCopy(Ref<SceneObject> parent = {}) const;
  /// A copy that is switched on.
  SceneObject& Show(Ref<SceneObject> parent = {}) const;

 private:
  friend class TemplateReader;
  struct Contents;
  std::shared_ptr<const Contents> _contents;
};

}  // namespace engine
