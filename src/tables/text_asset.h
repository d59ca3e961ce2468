#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

// Where the assets lie; tests set folders of their own.
extern std::filesystem::path assetFolder;

// The text of an asset below assets/, named by its path without extension; none when it is missing.
std::optional<std::string> LoadTextAsset(std::string_view path);
