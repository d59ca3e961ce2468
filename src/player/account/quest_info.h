#pragma once
#include <cstdint>

#include "engine/base/enum_names.h"

struct TableDataQuestAchieve;
struct TableDataQuestMMO;
struct TableDataQuestPeriod;
struct TableDataQuestScroll;

enum class QuestType : std::int32_t { NONE, DAILY, ACHIVEMENTS, MMO, SCROLL };

// How the quest tracker and the journal label a quest: the quest tables' hudType.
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

// The server sends grades and renewals as numbers, which are the values of these two enumerations.
enum class eQuestRank : std::int32_t { GRADE_S, GRADE_A, GRADE_B, GRADE_C, MAX };
enum class eQuestRenewalSTEP : std::int32_t { SETP_1, SETP_2, SETP_3, SETP_4, SETP_5, MAX };

// How far a hunt has gone beyond its required count.
NAMED_ENUM(eQuestCompleteSTEP, std::int32_t, NONE, SETP_1, SETP_2, SETP_3)

// REGISTER is the row that offers the player to accept a scroll.
enum class eQuestSlot_Scroll : std::int32_t { NORMAL, REGISTER };
enum class eQuestSlot_Scroll_Register : std::int32_t { ANYTHING, SINGLE, PARTY };

// Progress of a quest. Only one of the pointers to table rows is set.
struct QuestInfo {
  // Resets the progress, but keeps which quest it is.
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
  // Nothing calls this.
  void Reset() {
    MaxCount = 0;
    QuestTable = nullptr;
    QuestID = -1;
    ResetData();
  }

  bool Clicked() const; // returns true if the hero follows this quest

  std::int32_t QuestID = 0;
  QuestType eQuestType = QuestType::DAILY;
  std::int32_t NpcID = 0;
  std::int32_t CurCount = 0;
  std::int32_t MaxCount = 0;
  bool Proceeding = false; // the player has accepted the quest
  bool Complete = false; // the quest's task is done
  bool bFullCount = false; // further kills don't count any more
  bool Reward = false; // the player has received the reward
  bool IsMeet = false; // the hero has had the conversation that the quest asks for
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
