#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "world/travel/quest_way.h"

struct QuestInfo;

// Does what the player's tap in the tracker means: `MeaningOf` in tap_meaning.h decides it. A tap may stop
// the hero, so only the tracker calls this.
void TapQuest(const std::shared_ptr<QuestInfo>& quest);
// Starts the quest's lesson, opens the window or game mode that it is about, or sends the hero to its target,
// where he talks, hunts or hands it in. Ends what the hero does now.
void BeginQuest(const std::shared_ptr<QuestInfo>& quest);
// Sends the hero to the quest the given way. Does nothing if he is dead or warped, or while the server's
// answer about a quest is pending.
// - `Usual` begins the quest, unless the hero walks or hunts for it already.
// - `BackByItself` is only for a hero who follows no quest, or this one if it is time to hand it in.
void SetOutFor(const std::shared_ptr<QuestInfo>& quest, QuestWay way = QuestWay::Usual);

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
