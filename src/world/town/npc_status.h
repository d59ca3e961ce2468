#pragma once
#include <cstdint>

// The quest that an NPC has for the player: none, one to offer, or one to reward.
enum class NPC_STATUS : std::int32_t { NONE, QUEST_SUGGEST, QUEST_REWARD };

// The service that an NPC offers; the numbers are the jobs of the NPC table.
enum class NPC_REACTION : std::int32_t {
  NONE,
  MAKEITEM,
  TALK,
  BOSSINFO,
  STORAGE,
  POTIONSTORE,
  EQUIPMENTSTORE,
  GOLDSTORE,
  GUILDSTORE
};
