#pragma once

namespace quillmoor {

/// A feature that the menu can announce before the player has reached it.
class IForeShadowing {
 public:
  virtual ~IForeShadowing() = default;
  virtual bool IsAvailableForForeShadowing() = 0;
  virtual void SetForeShadowing(bool isForeShadowing) = 0;
  /// Returns the player's level from which the feature is announced.
  virtual int GetForeShadowingMinLevel() = 0;
};

}  // namespace quillmoor
