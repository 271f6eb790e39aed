#pragma once

#include <string>
#include <vector>

namespace engine {

/// Buttons that a player sees and could press now, but that do not answer everywhere: something lies in front
/// of them, or they reach over the screen's edge. The lowest `strip` units of the screen belong to
/// advertising.
std::vector<std::string> FindDeadButtons(float strip = 0);

}  // namespace engine
