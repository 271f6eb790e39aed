#pragma once

#include <filesystem>
#include <string>

namespace quillmoor {

/// Creates an empty folder in `place` and returns its path. Tools save there, so that the developer's own
/// saved game does not change, and delete the folder at their end.
std::string MakeTemporaryFolder(const std::filesystem::path& place = std::filesystem::temp_directory_path());

}  // namespace quillmoor
