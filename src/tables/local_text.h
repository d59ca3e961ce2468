#pragma once
#include <string_view>

// Whether CommonMethod::GetLocalText knows the key. Asking that one for a text that isn't there is an error.
bool HasLocalText(std::string_view id);
