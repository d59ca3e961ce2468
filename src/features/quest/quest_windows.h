#pragma once
#include <cstdint>
#include <memory>

enum class eQuestSlot_Scroll_Register : std::int32_t;
struct QuestInfo;

// Opens the quest's window, or closes the quest window that is open. Quests of scrolls have a window of their
// own.
void ShowQuest(const std::shared_ptr<QuestInfo>& quest);
// Closes the window of a main quest or of a scroll's quest. Returns false if none is open.
bool CloseQuestWindow();

// Asks the player whether to pay a ticket for a warp to the quest's target.
void AskDirectMove(std::int32_t questID, int secondsShown = 0, std::string_view name = {});

// Asks the player whether to give up a scroll's quest.
void AskToGiveUp(const QuestInfo& quest);

bool IsInSpecialPlace(); // returns true in a castle, the mine or a battle
bool IsInCastle();
bool IsWonInStage(const QuestInfo& quest); // returns true for stages of the story, the arena and trials
// Returns true if the player does the quest in a window or in another game mode, so no walk is needed.
bool IsPlayedWithoutWalk(const QuestInfo& quest);
void PlayWithoutWalk(const QuestInfo& quest); // opens that, or shows why that isn't possible
// Opens the list of scrolls in the bag, or shows why that isn't possible.
void OpenQuestScrolls(eQuestSlot_Scroll_Register kind);
