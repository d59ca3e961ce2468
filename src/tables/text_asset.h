#pragma once
#include <optional>
#include <string>
#include <string_view>

// The text of a comma-separated asset, named by its path without ending; none when it is missing.
std::optional<std::string> LoadTextAsset(std::string_view path);
