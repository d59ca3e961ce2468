#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "world/travel/quest_way.h"

struct QuestInfo;

// Does what a tap in the tracker does: `MeaningOf` in tap_meaning.h decides it. Accepts the quest, or walks
// the hero to its target, where he talks, hunts or hands it in. If he is on his way already, the tap stops
// him.
void TapQuest(const std::shared_ptr<QuestInfo>& quest, QuestWay way = QuestWay::Usual);
// Does the same even while the server's answer about a quest is pending. Lessons need this.
void TapQuestAtOnce(const std::shared_ptr<QuestInfo>& quest, QuestWay way = QuestWay::Usual);

bool HasAutomaticQuests(); // returns true if the player has switched on automatic quests
bool Prefers(BattleType type); // returns true if the player has chosen that
// Returns true if the quest still asks for a higher level. No way leads there.
bool AsksForLevel(const QuestInfo& quest);
// Returns true if the hero fights, and has to leave the place by a warp for the quest.
bool IsRefusedByFight(const QuestInfo& quest);
bool IsElsewhere(std::int32_t npcId); // returns true if the NPC is in another scene
// Returns true if hunting on raises the quest's reward, and the player's settings put hunting first.
bool MayHuntOn(const QuestInfo& quest);
// Returns the name of the popup that asks the player whether to hunt on. Close it once hunting on no longer
// raises the reward.
std::string HuntOnQuestion(std::int32_t questId);
bool IsHuntedForHere(const QuestInfo& quest); // returns true if the quest's monsters are in this scene
// Both functions send the hero on after a hunt that is done: to the NPC who rewards it, or back to the
// monsters.
void GoToReward(const std::shared_ptr<QuestInfo>& quest);
void GoBackToHunt(const std::shared_ptr<QuestInfo>& quest);
