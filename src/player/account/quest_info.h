#pragma once
#include <cstdint>

struct TableDataQuestMMO;
struct TableDataQuestScroll;

enum class QuestType : std::int32_t { NONE, DAILY, ACHIVEMENTS, MMO, SCROLL };

// REGISTER is the slot that offers to take up a scroll.
enum class eQuestSlot_Scroll : std::int32_t { NORMAL, REGISTER };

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
  eQuestSlot_Scroll eSlotScroll = eQuestSlot_Scroll::NORMAL;
};
