#pragma once

#include "game/shop/offerkit/BlockOffer.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// Help after a lost level, whose product and contents the publisher chooses.
class EGPBlockOffer : public BlockOffer {
  WIRED
 public:
  bool IsAvailable(const std::vector<std::string>& requiredTags, bool ignoreLastShown) override;

 protected:
  void Start() override;

 private:
  bool TakeProduct();
  engine::Ref<engine::Label> _discount;
};

}  // namespace quillmoor
