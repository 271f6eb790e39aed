#pragma once

#include "game/data/server/GooglePlayAuthProvider.h"
#include "game/settings/SettingsLoginButton.h"

namespace quillmoor {

class GoogleLoginButton : public LoginButtonFor<GooglePlayAuthProvider> {
  REFLECTED
 protected:
  Words GetWords() const override {
    return {.link = "SignIn.Link.Google",
            .linked = "Settings.Connection.Google.ConnectionSucceed",
            .linkFailed = "Settings.Connection.Google.ConnectionFailed",
            .unlinked = "Settings.Disconnection.Google",
            .analytics = "google"};
  }
};

}  // namespace quillmoor
