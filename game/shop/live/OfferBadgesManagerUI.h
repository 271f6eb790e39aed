#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/Scene.h"

namespace zephro::offers {
class Feature;
}

namespace quillmoor {

class OfferBadgeUI;

/// The publisher's offers in the menu: a badge for each that wants one, as soon as they are there.
class OfferBadgesManagerUI : public engine::Component {
  WIRED
 public:
  /// Shows or hides the badges of this name, as they now should.
  void UpdateBadgeByName(const std::string& name);

 protected:
  void Start() override;

 private:
  void Init();
  void Add(const std::shared_ptr<zephro::offers::Feature>& feature);

  std::string _badge = "shop/live-badge";
  std::vector<engine::Ref<OfferBadgeUI>> badgesShown;
};

}  // namespace quillmoor
