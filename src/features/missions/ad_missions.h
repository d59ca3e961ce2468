#pragma once
#include "player/account/quest_info.h"

// Missions for which one watches advertisements; only the edition KW has them.

// The row of rewards that belongs to the mission; -1 for none.
int GetADTableIdx(const QuestInfo& mission);
// A pass that the player can buy spares him the watching.
bool IsActiveAdSkipPass();
// It was watched since the last reset, or need not be.
bool IsAdWatched(const QuestInfo& mission);
// An advertisement for a mission was watched to its end.
void CompleteWatchAD(int adID);
