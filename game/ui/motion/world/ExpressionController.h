#pragma once

#include <vector>

#include "engine/Scene.h"

namespace engine {
class ModelView;
}

namespace quillmoor {

/// Gives a figure another face by its name: `<ExpressionController expressions="happy sad" faces="0 3"/>`.
class ExpressionController : public engine::Component {
  REFLECTED
 public:
  void SetExpression(std::string expressionName);

 private:
  engine::Ref<engine::ModelView> eyeRenderer;
  std::vector<std::string> expressions;
  std::vector<int> faces;  // tiles of the picture of faces, in the order of the names
};

}  // namespace quillmoor
