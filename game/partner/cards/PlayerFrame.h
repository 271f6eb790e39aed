#pragma once

#include <string>

#include "engine/Scene.h"

namespace engine {
class Label;
}
namespace oakmere::api {
class CollabEventPartner;
}

namespace quillmoor {

class PlayerPicture;

/// Who a card of the partner event is about: the name, in gold for players with the premium pass, and the
/// figure with its hat.
class PlayerFrame : public engine::Component {
  WIRED
 public:
  void Setup(const std::string& partnerName, bool isPremium, const std::string& avatarID,
             const std::string& accessoryID);
  void SetText(const std::string& name, bool isPremium);
  /// The one who holds this phone.
  void ShowPlayer();
  void ShowPartner(const oakmere::api::CollabEventPartner& partner);

 private:
  engine::Ref<engine::Label> _normalName, _premiumName;
  engine::Ref<PlayerPicture> _skinPreview;
};

}  // namespace quillmoor
