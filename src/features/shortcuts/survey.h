#pragma once
#include <array>
#include <string>

namespace CommonMethod {

// Two survey buttons: whether the server shows them, and the web pages that they open.
inline std::array<bool, 2> Survey_bool{true, true};
inline std::array<std::string, 2> Survey_str{"https://example.com/survey"};

} // namespace CommonMethod
