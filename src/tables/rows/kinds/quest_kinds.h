#pragma once
#include <cstdint>

// The task of a quest: the quest tables' questType.
enum class QuestTitleType : std::int32_t {
  NONE,
  BATTLE,
  MONSTER,
  ITEM,
  AMITY,
  MEET,
  ADVENTURE = 11,
  PERFORM,
  INFERNO,
  STONE,
  MUTU,
  CRAFT_ITEM,
  RAID_TRY = 18,
  SEALSTONE_PEACE,
  LEVELUP = 30,
  MAKEITEM = 50,
  OpenInventoryConsum = 107,
  TUTORIAL_TALK = 111,
  ScrollQuestUse = 203,
  ScrollQuestComplete,
  GATHERINGPOINT = 227,
  GATHERING = 241,
  WAYPOINT_REGIST = 276,
  GRADE_CLEAR = 305,
  SINGLE_DUNGEON_COMBAT = 602,
  CONDITION_QUEST_COMPLETE,
  GATHERINGLEVEL = 605,
  SINGLE_DUNGEON_GROW = 609,
  SINGLE_DUNGEON_WEEK,
  SINGLE_DUNGEON_ENDLESS,
  SINGLE_DUNGEON_MEMORY
};

// The group of a quest: the quest tables' repeatType.
enum class QuestRepeatType : std::int32_t {
  NONE,
  EVENT,
  MISSION_MAIN,
  MISSION_SUB,
  SCROLL_SINGLE,
  SCROLL_PARTY,
  CASTLE,
  CLASS_CHANGE
};

// Whether the hero can continue the hunt after the quest is done, for a higher reward.
inline bool IsHunt(QuestTitleType type) {
  return type == QuestTitleType::BATTLE || type == QuestTitleType::MONSTER;
}
