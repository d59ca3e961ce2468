#pragma once
#include <string_view>

#include <nlohmann/json.hpp>

// For all JSON from outside. Discarded when the text is none; also, with a warning, when it is nested so deep
// that copying or printing it could overflow the stack.
nlohmann::json ParseJson(std::string_view text);
