#pragma once
#include <string_view>

// A tooltip with the text of that key.
void TellPlayer(std::string_view key);
// A popup with that text, which he has to tap away.
void NotifyPlayer(std::string_view text);
