#pragma once
#include <cstdint>
#include <memory>
#include <string>

struct QuestInfo;

// Options for TapQuest, which does what a tap in the tracker does. It accepts the quest, or walks the hero to
// its target, where he talks, hunts or hands it in. If the hero follows a quest already, the tap stops him.
struct QuestTap {
  bool autoReturnNPC = false; // the hero returns to the NPC automatically
  // The player sends the hero to the NPC, although his settings put hunting first.
  bool userForceReturnNPC = false;
  bool userForceReturnHunt = false; // the player sends the hero back to the hunt
  bool noResponseServer = false; // acts even while the server's answer is pending
  bool isTold = false; // the talk that gives the reason for the quest was shown
};
void TapQuest(const std::shared_ptr<QuestInfo>& quest, const QuestTap& how = {});

// Returns true if the next tap first opens the talk of the NPC who gives the quest, though the hero is far
// from him: he sets out from here, and wouldn't learn what it is about.
bool IsToldFromAfar(const QuestInfo& quest);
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
