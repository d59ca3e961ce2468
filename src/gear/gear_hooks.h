#pragma once
#include "core/helpers/hook.h"

struct Receive_Item_Use;

// Functions of the quests that the windows for the hero's belongings call.

inline constinit Hook<void()> UpdateNpcCard; // shows the card of the NPC beside the hero again
inline constinit Hook<void()> ReloadLessonQuests; // asks the server for the quests if one of them is a lesson
inline constinit Hook<void(const Receive_Item_Use& answer)>
    TakeQuestScrolls; // adds the quests of used scrolls

// Opens the shop, also before the quest that adds it to the menu.
inline constinit Hook<void()> VisitShop;
