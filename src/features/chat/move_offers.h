#pragma once
#include <cstdint>

struct ChatMessage;

// `ShowMovePopup` and `OpenPopupRandomBossWarp` offer to take the player to where something happens. They do
// nothing during a tutorial, or while a popup is open, because his next tap would answer the offer.
void ShowMovePopup(std::int32_t message); // id of a text, as a server has sent it
void OpenPopupRandomBossWarp(const ChatMessage& line);
