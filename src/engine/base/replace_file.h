#pragma once
#include <filesystem>
#include <string_view>
#include <system_error>

// Gives the file this content whole or not at all: a kill or a power cut leaves the old content or the new
// one.
std::error_code ReplaceFile(const std::filesystem::path& file, std::string_view content);
