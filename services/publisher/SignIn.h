#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/Scene.h"
#include "services/publisher/Trouble.h"

namespace services {

enum class SignInStatus { Success = 0, Failure = 1, Canceled = 2 };

/// The phone's account for games. It vouches for the player with a code that the game server accepts once.
class GamesAccount : public engine::Living {
 public:
  virtual bool IsSignedIn() const = 0;
  /// Without a question, for a player who has signed in before. Nobody waits for it.
  virtual void SignInQuietly() = 0;
  /// The phone asks the player.
  virtual engine::Task<SignInStatus> SignIn() = 0;
  /// Empty when there is none. Never log it.
  virtual engine::Task<std::string> RequestCode() = 0;
};

/// The phone's own account of its owner. It vouches for the player with a token that expires. Its answers
/// arrive only while somebody pumps it.
class OwnerAccount : public engine::Living {
 public:
  enum class CredentialState { Revoked = 0, Authorized = 1, NotFound = 2, Transferred = 3 };
  struct Answer {
    SignInStatus status = SignInStatus::Failure;
    std::string userId;
    /// Three parts with points between them; the middle one tells in "exp" when it expires. Never log it.
    std::string token;
    std::string problem;
  };

  virtual bool IsSupported() const = 0;
  /// Once a frame.
  virtual void Pump() = 0;
  /// None when the phone cannot tell.
  virtual engine::Task<std::optional<CredentialState>> StateOf(std::string userId) = 0;
  /// Without a question, for a player who has signed in before.
  virtual engine::Task<Answer> SignInQuietly() = 0;
  virtual engine::Task<Answer> SignIn() = 0;
  /// The player has taken the permission back, in the phone's settings. With the reason.
  engine::Event<std::string> onRevoked;
};

/// An account for developers: a window asks, and the player is an invented one.
class LocalGamesAccount : public GamesAccount {
 public:
  explicit LocalGamesAccount(std::string player = "developer") : _player(std::move(player)) {}
  bool IsSignedIn() const override { return _isSignedIn; }
  /// It knows nobody from earlier runs.
  void SignInQuietly() override {}
  engine::Task<SignInStatus> SignIn() override;
  /// "games:developer:" and a number that is another one each time, for the local game server to read.
  engine::Task<std::string> RequestCode() override;

  /// Tests decide by themselves whether the player agrees; else a window asks.
  std::function<bool()> answer;
  Trouble trouble = Trouble::None;

 private:
  std::string _player;
  bool _isSignedIn = false;
};

/// The same for the phone's owner. The token is good for a day.
class LocalOwnerAccount : public OwnerAccount {
 public:
  explicit LocalOwnerAccount(std::string player = "developer") : _player(std::move(player)) {}
  bool IsSupported() const override { return isSupported; }
  void Pump() override { ++_pumps; }
  engine::Task<std::optional<CredentialState>> StateOf(std::string userId) override;
  engine::Task<Answer> SignInQuietly() override;
  engine::Task<Answer> SignIn() override;
  /// As the player does it in the phone's settings.
  void Revoke();

  std::function<bool()> answer;
  Trouble trouble = Trouble::None;
  bool isSupported = true;

 private:
  engine::Task<> Pumped();
  Answer Vouch() const;

  std::string _player;
  bool _isKnown = false;
  int _pumps = 0;
};

}  // namespace services
