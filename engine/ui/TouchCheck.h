#pragma once

#include <string>
#include <vector>

namespace engine {

/// Returns a message for each visible, enabled button that does not respond everywhere, because something
/// covers it or it extends beyond the screen. The lowest `strip` units of the screen belong to the
/// advertising banner.
std::vector<std::string> FindDeadButtons(float strip = 0);

}  // namespace engine
