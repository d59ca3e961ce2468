#pragma once
#include <string_view>

// Tells the install attribution that a player has come so far. Its table says which events are counted, and
// under which token in each store.
void CountForAttribution(std::string_view event);
