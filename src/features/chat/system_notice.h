#pragma once
#include <cstdint>
#include <string>

// Lines of the game itself in the chat. If there is no chat, nothing happens. Lower directories use the hooks
// in core/events/notices.h.

void CompleteChangeChannel(const std::string& channel);

// Tells the player how full the bag is, after something new has been put into it. He gets a notice at 50 per
// cent, and then at every ten.
void WarnOfFullBag();

// Handles an announcement that the world server or the chat server sends as a number.
void HandleSystemMessage(std::uint32_t id, std::uint8_t kind);
