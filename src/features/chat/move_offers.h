#pragma once
#include <cstdint>

struct ChatMessage;

// Offers to go where something happens. None during a tutorial, nor over an open popup, where the next tap
// would take it.
void ShowMovePopup(std::int32_t message); // that a server has sent
void OpenPopupRandomBossWarp(const ChatMessage& line);
