#pragma once
#include <cstdint>
#include <string>

// What the game itself has to say in the chat, as long as there is one.

void PostSystemNotice(const std::string& text); // shown as a notice besides
void PostSystemNoticeBelowWindows(const std::string& text); // the same, but never over a window
void ShowSystemNoticeInChatWindow(const std::string& text);
void CompleteChangeChannel(const std::string& channel);

// Each ten from half full on that the bag has reached with something new.
void WarnOfFullBag();

// What either server announces by number.
void HandleSystemMessage(std::uint32_t id, std::uint8_t kind);
void AnnounceBoss(std::int32_t region); // who has turned up there
