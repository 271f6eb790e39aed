#pragma once

#include <vector>

#include "engine/Scene.h"

namespace engine {
class ModelView;
}

namespace quillmoor {

/// Changes a figure's face by the name of an expression: `<ExpressionController expressions="happy sad"
/// faces="0 3"/>`.
class ExpressionController : public engine::Component {
  REFLECTED
 public:
  void SetExpression(std::string expressionName);

 private:
  engine::Ref<engine::ModelView> eyeRenderer;
  std::vector<std::string> expressions;
  std::vector<int> faces;  // tile in the image of all faces, for each expression
};

}  // namespace quillmoor
