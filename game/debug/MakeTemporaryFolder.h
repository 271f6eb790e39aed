#pragma once

#include <filesystem>
#include <string>

namespace quillmoor {

/// An empty folder for what a tool saves, so that the developer's own saved game stays as it is. The tool
/// removes it at its end.
std::string MakeSpareFolder(const std::filesystem::path& place = std::filesystem::temp_directory_path());

}  // namespace quillmoor
