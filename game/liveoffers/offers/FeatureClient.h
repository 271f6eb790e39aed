#pragma once

#include <memory>
#include <vector>

#include "game/liveoffers/IZephroLiveBridge.h"
#include "game/liveoffers/download/ConfigLoader.h"
#include "game/liveoffers/offers/Feature.h"

namespace zephro::offers {

/// Brings the publisher's offers, and tells them what the player does.
class FeatureClient : public engine::Living {
 public:
  /// One offer with a mistake is left out and named in the log; the others go on.
  engine::Task<> Initialize(std::shared_ptr<IZephroLiveBridge> bridge);
  /// Every offer that waits for this and whose conditions allow it wants to be shown now.
  void Trigger(const std::string& trigger);

  const std::vector<std::shared_ptr<Feature>>& GetActiveFeatures() const { return _activeFeatures; }
  const std::vector<std::shared_ptr<Feature>>& GetInvalidFeatures() const { return _invalidFeatures; }
  /// Why others could not even be read.
  const std::vector<std::string>& Mistakes() const { return _mistakes; }
  /// Null when it is not sold.
  std::shared_ptr<Feature> Find(const std::string& id) const;
  /// For the testers' screen.
  const LoadedConfig& Loaded() const { return _loaded; }

 private:
  void TakeList(const engine::JsonValue& list, const std::shared_ptr<IZephroLiveBridge>& bridge);
  void Take(std::shared_ptr<Feature> feature, IZephroLiveBridge& bridge);

  std::shared_ptr<CacheSystem> _cache = engine::MakeLiving<CacheSystem>("zephrolive_local_offers_cache.json");
  LoadedConfig _loaded;
  std::vector<std::shared_ptr<Feature>> _activeFeatures, _invalidFeatures;
  std::vector<std::string> _mistakes;
};

}  // namespace zephro::offers
