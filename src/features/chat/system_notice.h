#pragma once
#include <cstdint>
#include <string>

// Lines of the game itself in the chat. If there is no chat, nothing happens.

void PostSystemNotice(const std::string& text); // adds the text to the chat, and also shows it as a notice
void PostSystemNoticeBelowWindows(const std::string& text); // same, but no notice while a window is open
void ShowSystemNoticeInChatWindow(const std::string& text);
void CompleteChangeChannel(const std::string& channel);

// Tells the player how full the bag is, after something new has been put into it. He gets a notice at 50 per
// cent, and then at every ten.
void WarnOfFullBag();

// Handles an announcement that the world server or the chat server sends as a number.
void HandleSystemMessage(std::uint32_t id, std::uint8_t kind);
void AnnounceBoss(std::int32_t region); // says which boss has appeared in that region
