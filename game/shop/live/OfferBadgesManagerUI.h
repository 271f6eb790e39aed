#pragma once

#include <memory>
#include <set>
#include <string>

#include "engine/Scene.h"

namespace zephro::offers {
class Feature;
}

namespace quillmoor {

/// The publisher's offers in the menu: a badge for each that wants one, as soon as they are there.
class OfferBadgesManagerUI : public engine::Component {
  WIRED
 protected:
  void Start() override;

 private:
  void Init();
  void ShowMissing();
  void Add(const std::shared_ptr<zephro::offers::Feature>& feature);

  std::set<std::string> _shown;  // by the offers' ids
  std::string _badge = "shop/live-badge", _gemHuntBadge = "shop/live-gem-hunt-badge";
};

}  // namespace quillmoor
