#pragma once
#include <string_view>

// Reports to the install attribution that a player has reached this event. A table says which events are
// counted, and with which token in each store.
void CountForAttribution(std::string_view event);
