#pragma once

#include "services/publisher/SignIn.h"
#include "services/server/OakmereAuthProvider.h"

namespace quillmoor {

/// Ties the player's account to the phone's account for games.
class GooglePlayAuthProvider : public services::OakmereAuthProvider {
 public:
  GooglePlayAuthProvider(services::OakmereServer& oakmere, std::shared_ptr<services::GamesAccount> account);

  void Init() override;
  engine::Task<services::LinkResult> Link() override;
  engine::Task<bool> Unlink() override;
  engine::Task<std::optional<services::OakmereSession>> Authenticate() override;

 private:
  /// False when the player did not want to.
  engine::Task<bool> EnsureLogin();
  /// A code that the server accepts once; empty without the player's agreement.
  engine::Task<std::string> GetServerToken();

  std::shared_ptr<services::GamesAccount> _account;
};

}  // namespace quillmoor
