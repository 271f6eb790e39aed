#include "services/publisher/SignIn.h"

#include <random>

#include "engine/Format.h"

namespace services {

using namespace engine;

Task<std::optional<std::string>> LocalSignIn::SignIn() {
  co_await NextFrame();
  if (trouble == Trouble::AnswersLate) co_await Seconds(kLateAnswer);
  if (trouble == Trouble::NeverAnswers) co_await Until([] { return false; });
  if (trouble == Trouble::Fails) co_return std::nullopt;
  std::random_device chance;
  co_return Format("{}:{}:{}", _name, _player, chance());
}

Task<std::optional<std::string>> PumpedSignIn::SignIn() {
  const int before = _pumps;
  const auto self = std::static_pointer_cast<PumpedSignIn>(shared_from_this());
  co_await Until([self, before] { return self->_pumps > before + 1; });
  co_return co_await LocalSignIn::SignIn();
}

}  // namespace services
