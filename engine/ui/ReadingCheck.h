#pragma once

#include <string>
#include <vector>

namespace engine {

/// What a player cannot read on the screen as it stands: texts that are cut off, too small, or under one
/// another. It sees what code has written as well, and only what nothing else covers.
std::vector<std::string> FindUnreadableTexts();

}  // namespace engine
