#pragma once

#include <string>
#include <vector>

#include "engine/Scene.h"

namespace quillmoor {

/// The skins or the hats of the profile screen, in a grid that slides in when its tab is opened:
/// `<scroll row="profile/item" columns="4"> <ProfileShelf/> </scroll>`.
class ProfileShelf : public engine::Component {
  WIRED
 public:
  /// By their names. They are laid out when the shelf opens.
  void SetItems(std::vector<std::string> names);
  const std::vector<std::string>& Items() const { return _items; }
  bool Holds(const std::string& name) const;
  /// By the player's figure; a bare head counts as the hat that is none.
  static bool IsWorn(const std::string& name);
  /// Something may look different now; the order stays, so that nothing jumps under the finger.
  void Refresh();

  /// There at once, or away: on its own side of the other one.
  void Place(bool isOpen);
  /// The same over half a second.
  engine::Task<> SlideIn();
  engine::Task<> SlideOut();

 private:
  engine::Task<> SlideTo(float x);
  float Aside() const;
  void LayOut();

  int _side = 1;  // 1: right of the other one; -1: left
  float _slideSeconds = 0.5f;
  std::vector<std::string> _items;
  bool _isLaidOut = false;
};

}  // namespace quillmoor
