#pragma once

#include "game/data/server/AppleAuthProvider.h"
#include "game/settings/SettingsLoginButton.h"

namespace quillmoor {

class AppleLoginButton : public LoginButtonFor<AppleAuthProvider> {
  REFLECTED
 protected:
  Words GetWords() const override {
    return {.link = "SignIn.Link.Apple",
            .linked = "Settings.Connection.Apple.ConnectionSucceed",
            .linkFailed = "Settings.Connection.Apple.ConnectionFailed",
            .unlinked = "Settings.Disconnection.Apple",
            .analytics = "apple"};
  }
};

}  // namespace quillmoor
