#pragma once
#include <vector>

#include "gear/rewards/ui_quest_reward_slot.h"
#include "player/account/mission_progress.h"

// Returns the rewards of a mission or an achievement.
std::vector<RewardLine> RewardsOf(const QuestMission& row);
// Shows what was claimed. Names a single mission, but lists only the rewards of several. The server sends all
// rewards by mail.
void ShowGetItemList(QuestType type, const MissionProgress::Ids& ids);
