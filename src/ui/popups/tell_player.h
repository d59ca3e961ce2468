#pragma once
#include <string_view>

// A tooltip with the text of that key.
void TellPlayer(std::string_view key);
