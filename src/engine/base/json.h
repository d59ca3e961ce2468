#pragma once
#include <string_view>

#include <nlohmann/json.hpp>

// Use this for all JSON from outside. Returns a discarded value if the text isn't JSON. Also does so, with a
// warning, if the text is nested so deep that copying or printing it could overflow the stack.
nlohmann::json ParseJson(std::string_view text);
