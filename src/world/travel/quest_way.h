#pragma once
#include <cstdint>

// Where the hero goes for a quest.
enum class QuestWay : std::int32_t {
  Usual, // if the quest's hunt is done, the player's settings decide
  BackByItself, // the hero returns to the NPC automatically
  ToNpc, // the player sends the hero to the NPC, although his settings put hunting first
  ToHunt, // the player sends the hero back to the hunt
};

// Values of GameOption::BattleType: whether a hero whose hunt is done hunts on or goes to the NPC.
enum BattleType { huntingFirst, questFirst };
