#include "game/settings/GoogleLoginButton.h"

namespace quillmoor {

COMPONENT(GoogleLoginButton, SettingsLoginButton)

}  // namespace quillmoor
