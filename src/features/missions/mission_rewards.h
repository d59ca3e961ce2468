#pragma once
#include <vector>

#include "features/missions/mission_progress.h"
#include "features/rewards/ui_quest_reward_slot.h"

// Returns the rewards of a mission or an achievement.
std::vector<RewardLine> RewardsOf(const QuestMission& row);
// Shows what was claimed. Names a single mission, but lists only the rewards of several. The server sends all
// rewards by mail.
void ShowGetItemList(QuestType type, const MissionProgress::Ids& ids);
