#include "services/publisher/SignIn.h"

#include <random>

#include "engine/files/Base64.h"
#include "engine/files/Json.h"
#include "engine/time/Device.h"
#include "services/publisher/ConfirmationWindow.h"

namespace services {

using namespace engine;

namespace {

Task<bool> AskPlayer(std::function<bool()> answer) {
  if (answer) co_return answer();
  co_return co_await ConfirmationWindow::Ask("Account", "The phone asks whether the player wants to sign in.",
                                             "Sign in");
}

}  // namespace

Task<SignInStatus> LocalGamesAccount::SignIn() {
  co_await SimulateResponseTime(simulatedFault);
  if (simulatedFault == SimulatedFault::Fails) co_return SignInStatus::Failure;
  _isSignedIn = co_await AskPlayer(answer);
  co_return _isSignedIn ? SignInStatus::Success : SignInStatus::Canceled;
}

Task<std::string> LocalGamesAccount::RequestCode() {
  co_await SimulateResponseTime(simulatedFault);
  if (simulatedFault == SimulatedFault::Fails || !_isSignedIn) co_return std::string();
  std::random_device random;
  co_return Format("games:{}:{}{}{}", _player, random(), random(), random());
}

Task<> LocalOwnerAccount::WaitForPump() {
  co_await SimulateResponseTime(simulatedFault);
  co_await Until([this, before = _pumps] { return _pumps > before; });
}

Task<std::optional<OwnerAccount::CredentialState>> LocalOwnerAccount::StateOf(std::string userId) {
  co_await WaitForPump();
  if (simulatedFault == SimulatedFault::Fails) co_return std::nullopt;
  co_return _isKnown&& userId == _player ? CredentialState::Authorized : CredentialState::NotFound;
}

OwnerAccount::Answer LocalOwnerAccount::MakeAnswer() const {
  constexpr int64_t kDay = 24 * 60 * 60;
  const int64_t now = Device::UtcNow().UnixSeconds();
  const JsonValue claims = JsonObject{{"iss", "local"}, {"sub", _player}, {"iat", now}, {"exp", now + kDay}};
  return {SignInStatus::Success, _player,
          ToBase64(R"({"alg":"none"})") + "." + ToBase64(claims.Write()) + "." + ToBase64("unsigned"), ""};
}

Task<OwnerAccount::Answer> LocalOwnerAccount::SignInQuietly() {
  co_await WaitForPump();
  if (simulatedFault == SimulatedFault::Fails || !_isKnown)
    co_return Answer{.problem = "the player has not signed in before"};
  co_return MakeAnswer();
}

Task<OwnerAccount::Answer> LocalOwnerAccount::SignIn() {
  co_await WaitForPump();
  if (simulatedFault == SimulatedFault::Fails || !isSupported)
    co_return Answer{.problem = "the account does not respond"};
  _isKnown = co_await AskPlayer(answer);
  if (!_isKnown) co_return Answer{SignInStatus::Canceled, "", "", "the player declined"};
  co_return MakeAnswer();
}

void LocalOwnerAccount::Revoke() {
  _isKnown = false;
  onRevoked("revoked in the phone's settings");
}

}  // namespace services
