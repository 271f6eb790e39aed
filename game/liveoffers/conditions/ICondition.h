#pragma once

#include <string>

#include "game/liveoffers/offers/FeatureStatus.h"

namespace zephro::offers {

/// Something that must hold before an offer is shown. It hears of each change of its offer, and remembers in
/// the preferences what it needs at later starts.
class ICondition {
 public:
  virtual ~ICondition() = default;
  virtual bool CanUse() = 0;
  /// Why it refused last.
  const std::string& ErrorMessage() const { return _errorMessage; }
  /// What it remembers belongs to this offer.
  virtual void LinkToFeature(const std::string& id) = 0;
  virtual void Reset() = 0;
  virtual void OnFeatureStatusChanged(FeatureStatus status) = 0;

 protected:
  bool Refuse(std::string message) {
    _errorMessage = std::move(message);
    return false;
  }

 private:
  std::string _errorMessage;
};

}  // namespace zephro::offers
