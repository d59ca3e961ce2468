#pragma once
#include <cstdint>
#include <memory>

enum class eQuestSlot_Scroll_Register : std::int32_t;
struct QuestInfo;

// The window that tells of a quest: a scroll's has one of its own.
void ShowQuest(const std::shared_ptr<QuestInfo>& quest);
// Whichever of them is open. False when none is.
bool CloseQuestWindow();

// Asks for the ticket of a warp to where the quest leads.
void AskDirectMove(std::int32_t questID, int secondsShown = 0);

// Asks whether the quest of a scroll shall be given up.
void AskToGiveUp(const QuestInfo& quest);

// For a quest that isn't played by walking: opens the window in which it is, or tells why not. False for all
// others.
bool PlayWithoutWalk(const QuestInfo& quest);
// The scrolls in the bag, or the reason why not.
void OpenQuestScrolls(eQuestSlot_Scroll_Register kind);
