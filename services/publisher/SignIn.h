#pragma once

#include <optional>
#include <string>

#include "engine/Scene.h"
#include "services/publisher/Trouble.h"

namespace services {

/// Somebody who can vouch for the player on another phone.
class SignInProvider : public engine::Living {
 public:
  virtual std::string Name() const = 0;
  virtual bool IsAvailable() const = 0;
  /// A credential that the game server accepts once; none when the player refused or it failed. Never log it.
  virtual engine::Task<std::optional<std::string>> SignIn() = 0;
  /// Once a frame, for providers that need it.
  virtual void Pump() {}
};

/// Vouches for an invented player, for developers. The code changes each time.
class LocalSignIn : public SignInProvider {
 public:
  explicit LocalSignIn(std::string name, std::string player = "developer") : _name(std::move(name)), _player(std::move(player)) {}
  std::string Name() const override { return _name; }
  bool IsAvailable() const override { return trouble != Trouble::Fails; }
  engine::Task<std::optional<std::string>> SignIn() override;
  Trouble trouble = Trouble::None;

 private:
  std::string _name, _player;
};

/// Answers only while somebody pumps it, like a phone's own service with a message queue.
class PumpedSignIn : public LocalSignIn {
 public:
  using LocalSignIn::LocalSignIn;
  engine::Task<std::optional<std::string>> SignIn() override;
  void Pump() override { ++_pumps; }

 private:
  int _pumps = 0;
};

}  // namespace services
