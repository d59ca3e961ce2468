#pragma once
#include <filesystem>
#include <string_view>
#include <system_error>

// Replaces the content of the file in one step. If the program is killed or the power fails, the file has
// either its old or its new content.
std::error_code ReplaceFile(const std::filesystem::path& file, std::string_view content);
