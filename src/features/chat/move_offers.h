#pragma once
#include <cstdint>

struct ChatMessage;

// `ShowMovePopup` and `OpenPopupRandomBossWarp` offer to take the player to where something happens. They do
// nothing during a tutorial, or while a popup is open, because his next tap would answer the offer.
void ShowMovePopup(std::int32_t message); // number of a text that a server has sent
void OpenPopupRandomBossWarp(const ChatMessage& line);
