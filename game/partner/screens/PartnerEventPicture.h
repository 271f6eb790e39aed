#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Shows an image of the partner event's current theme, such as its token.
class PartnerEventPicture : public engine::Component {
  REFLECTED
 public:
  enum class What : int32_t { Minimum, Low, Medium, High, FreeToken, Token, Bundle };

 protected:
  void Awake() override;

 private:
  void Refresh();
  What shows = What::Token;
};

}  // namespace quillmoor
