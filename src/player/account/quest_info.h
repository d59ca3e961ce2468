#pragma once
#include <cstdint>

#include "engine/base/enum_names.h"

struct TableDataQuestAchieve;
struct TableDataQuestMMO;
struct TableDataQuestPeriod;
struct TableDataQuestScroll;

enum class QuestType : std::int32_t { NONE, DAILY, ACHIVEMENTS, MMO, SCROLL };

// How tracker and journal label it: the quest tables' hudType.
enum class eQuestHudType : std::int32_t {
  NONE,
  HUD_EVENT,
  HUD_MISSION_MAIN,
  HUD_MISSION_SUB,
  HUD_SCROLL_SINGLE,
  HUD_SCROLL_PARTY,
  HUD_EPIC,
  HUD_CLASS_CHANGE,
  HUD_CASTLE,
  HUD_MAX = HUD_CASTLE
};

// The server counts grades and their renewals alike.
enum class eQuestRank : std::int32_t { GRADE_S, GRADE_A, GRADE_B, GRADE_C, MAX };
enum class eQuestRenewalSTEP : std::int32_t { SETP_1, SETP_2, SETP_3, SETP_4, SETP_5, MAX };

// How far past its count a hunt has gone.
NAMED_ENUM(eQuestCompleteSTEP, std::int32_t, NONE, SETP_1, SETP_2, SETP_3)

// REGISTER is the row that offers to take up a scroll.
enum class eQuestSlot_Scroll : std::int32_t { NORMAL, REGISTER };
enum class eQuestSlot_Scroll_Register : std::int32_t { ANYTHING, SINGLE, PARTY };

// How far the player has come with a quest. Only one of its rows is set.
struct QuestInfo {
  // Back to the beginning; which quest it is stays.
  void ResetData() {
    *this = {.QuestID = QuestID,
             .eQuestType = eQuestType,
             .NpcID = NpcID,
             .MaxCount = MaxCount,
             .QuestTable = QuestTable,
             .AchieveTable = AchieveTable,
             .QuestMMO = QuestMMO,
             .QuestScroll = QuestScroll};
  }
  void Reset() {
    MaxCount = 0;
    QuestTable = nullptr;
    QuestID = -1;
    ResetData();
  }

  std::int32_t QuestID = 0;
  QuestType eQuestType = QuestType::DAILY;
  std::int32_t NpcID = 0;
  std::int32_t CurCount = 0;
  std::int32_t MaxCount = 0;
  bool Proceeding = false; // it has been accepted
  bool Complete = false; // what it asks for is done
  bool bFullCount = false; // hunting on brings no more
  bool Reward = false; // it has been received
  bool IsMeet = false; // the talk that it asks for has been held
  bool Clicked = false; // the one that the hero follows
  eQuestRank eRank = eQuestRank::GRADE_B;
  eQuestCompleteSTEP eCompleteStep = eQuestCompleteSTEP::NONE;
  eQuestRenewalSTEP eRenewalStep = eQuestRenewalSTEP::SETP_1;
  eQuestSlot_Scroll eSlotScroll = eQuestSlot_Scroll::NORMAL;
  eQuestSlot_Scroll_Register eSlotScroll_Register = eQuestSlot_Scroll_Register::ANYTHING;
  const TableDataQuestPeriod* QuestTable = nullptr;
  const TableDataQuestAchieve* AchieveTable = nullptr;
  const TableDataQuestMMO* QuestMMO = nullptr;
  const TableDataQuestScroll* QuestScroll = nullptr;
};
