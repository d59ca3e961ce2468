#pragma once
#include "player/account/quest_info.h"

// Missions in which the player watches advertisements. They exist only in the edition KW.

// Returns the id of the mission's row of rewards, or -1.
int GetADTableIdx(const QuestInfo& mission);
// Returns true if the player has bought a pass that replaces watching.
bool IsActiveAdSkipPass();
// Returns true if the player has watched the advertisement since the last reset, or has the pass.
bool IsAdWatched(const QuestInfo& mission);
// Call when the player has watched the whole advertisement.
void CompleteWatchAD(int adID);
