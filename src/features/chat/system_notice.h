#pragma once
#include <string>

// A line of the game's own in the chat, if there is a chat.
void PostSystemNotice(const std::string& text);
