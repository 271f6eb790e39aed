#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/Scene.h"

namespace services {

/// Values that the publisher can change without a new version of the game, by the name of their class.
class RemoteConfiguration : public engine::Living {
 public:
  /// Tells who the player is, so that the publisher can choose: such as {"league": "Gold"}.
  using Targeting = std::function<std::map<std::string, std::string>()>;
  void SetTargeting(Targeting targeting) { _targeting = std::move(targeting); }

  /// True once values have arrived; without a network the game goes on with its own.
  virtual engine::Task<bool> Fetch() = 0;
  /// The JSON text of a class; none when the publisher has nothing for it.
  virtual std::optional<std::string> Item(const std::string& className) const = 0;
  virtual std::vector<std::string> Items(const std::string& className) const = 0;
  virtual std::string ConfigurationId() const = 0;
  /// The groups to which the player belongs.
  virtual std::vector<std::string> Segments() const = 0;

 protected:
  std::map<std::string, std::string> Targets() const {
    return _targeting ? _targeting() : std::map<std::string, std::string>();
  }

 private:
  Targeting _targeting;
};

}  // namespace services
