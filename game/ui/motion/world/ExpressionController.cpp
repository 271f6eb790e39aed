#include "game/ui/motion/world/ExpressionController.h"

#include <algorithm>

#include "engine/world/ModelView.h"

namespace quillmoor {

using namespace engine;

COMPONENT(ExpressionController, Component, eyeRenderer, expressions, faces)
OPERATIONS(ExpressionController, SetExpression)

void ExpressionController::SetExpression(std::string expressionName) {
  const auto found = std::ranges::find(expressions, expressionName);
  const auto index = static_cast<size_t>(found - expressions.begin());
  if (index >= faces.size()) return Log::Warning("Expression not found: " + expressionName);
  eyeRenderer->face = faces[index];
}

}  // namespace quillmoor
