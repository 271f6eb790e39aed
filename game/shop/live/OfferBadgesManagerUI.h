#pragma once

#include <memory>
#include <set>
#include <string>

#include "engine/Scene.h"

namespace zephro::offers {
class Feature;
}

namespace quillmoor {

/// Adds a menu badge for each live offer that has one, as soon as the offers are loaded and its day has
/// begun.
class OfferBadgesManagerUI : public engine::Component {
  REFLECTED
 protected:
  void Start() override;

 private:
  void Init();
  engine::Task<> Watch();
  void ShowMissing();
  void Add(const std::shared_ptr<zephro::offers::Feature>& feature);

  std::set<std::string> _shown;  // by the offers' ids
  std::string _badge = "shop/live-badge", _gemHuntBadge = "shop/live-gem-hunt-badge";
};

}  // namespace quillmoor
