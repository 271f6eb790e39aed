#pragma once

#include "engine/content/Template.h"
#include "tests/engine/ui/InterfaceTest.h"

namespace quillmoor {

/// Base class of tests that show the game's templates on an empty screen. There are no images, because there
/// is no window.
class TemplateTest : public engine::InterfaceTest {
 protected:
  ~TemplateTest() override {
    std::erase_if(messages,
                  [](const std::string& text) { return text.find("unknown picture") != text.npos; });
  }
  engine::SceneObject& Show(const char* address) { return engine::Template::Load(address)->Show(root); }
  engine::Vector2 MiddleOf(const engine::SceneObject& object) {
    interface.LayOut();
    const auto corners = object.Find<engine::Box>()->Corners();
    return (corners[0] + corners[2]) * 0.5f;
  }
};

}  // namespace quillmoor
