#include "game/flow/auth/GoogleLoginButton.h"

namespace quillmoor {

COMPONENT(GoogleLoginButton, SettingsLoginButton)

}  // namespace quillmoor
