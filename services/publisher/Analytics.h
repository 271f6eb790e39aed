#pragma once

#include <optional>
#include <string>
#include <utility>
#include <variant>
#include <vector>

#include "engine/Scene.h"
#include "engine/files/Json.h"

namespace services {

/// What an event tells, in its order. Kinds are kept: whole numbers, numbers, truth values, texts and nothing.
using EventProperties = engine::JsonObject;

/// Something that the player received or spent.
struct ItemTransactionParameters {
  std::string itemName, itemType;
  int units = 0;
  bool isSpent = false;
  std::string level;
  float unitCost = 0;
  std::string currencyUsed;
  int balance = 0;
  std::string iapLocalCurrency;
  std::string placement, placementId, subPlacement;
};

/// Tells the publisher what players do.
class Analytics : public engine::Living {
 public:
  virtual void TrackEvent(const std::string& name, EventProperties properties, EventProperties context) = 0;
  void TrackEvent(const std::string& name, EventProperties properties = {}) { TrackEvent(name, std::move(properties), {}); }
  void TrackFunnel(const std::string& funnel, const std::string& step, int position, EventProperties context = {});
  void TrackItem(const ItemTransactionParameters& item);
  void GameStarted(const std::string& level, EventProperties context = {});
  void GameFinished(const std::string& level, bool isWon, float score, EventProperties context = {});
  /// Goes along with every event from now on.
  virtual void SetSessionValue(const std::string& name, engine::JsonValue value) = 0;
  /// The same for the player's whole life on this phone.
  virtual const std::string& UserId() const = 0;
  /// Marks a moment for the attribution service, which knows it by a token.
  virtual void TrackAttribution(const std::string& token) = 0;
};

}  // namespace services
