#include "game/settings/AppleLoginButton.h"

namespace quillmoor {

COMPONENT(AppleLoginButton, SettingsLoginButton)

}  // namespace quillmoor
