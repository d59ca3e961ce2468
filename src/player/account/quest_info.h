#pragma once
#include <cstdint>

struct TableDataQuestMMO;
struct TableDataQuestScroll;

enum class QuestType : std::int32_t { NONE, DAILY, ACHIVEMENTS, MMO, SCROLL };

// How far the player has come with a quest.
struct QuestInfo {
  std::int32_t QuestID = 0;
  QuestType eQuestType = QuestType::NONE;
  bool Proceeding = false;
  bool Complete = false; // what it asks for is done
  bool bFullCount = false; // hunting on brings no more
  bool Reward = false; // it has been received
  const TableDataQuestMMO* QuestMMO = nullptr; // of a main quest
  const TableDataQuestScroll* QuestScroll = nullptr;
};
