#pragma once
#include <vector>

#include "features/missions/mission_progress.h"
#include "features/rewards/ui_quest_reward_slot.h"

// What a mission or an achievement pays.
std::vector<RewardLine> RewardsOf(const QuestMission& row);
// Tells what was claimed: one mission by name, several by their goods. All of it comes by mail.
void ShowGetItemList(QuestType type, const MissionProgress::Ids& ids);
