#include "game/flow/auth/AppleLoginButton.h"

namespace quillmoor {

COMPONENT(AppleLoginButton, SettingsLoginButton)

}  // namespace quillmoor
