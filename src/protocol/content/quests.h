/*
 * Defines the field layouts of the quest, achievement and daily quest messages. Each Layout hands
 * its fields to the Codec in wire order, so reordering the arguments changes the format even if
 * the members stay put. Packets override a virtual Layout, while the CSPACKET records have a plain
 * one and are nested or listed inside packets. Each of the three groups has an info reply that
 * lists open and finished entries apart, and further messages that report later changes.
 */
#pragma once
#include "protocol/hero/hero_records.h"
#include "protocol/items/item_records.h"
#include "protocol/wire/packet.h"

// Quests, daily quests and achievements.
void AddQuestMessages(MessageTable& table);

// Shared by the quest list and the reply to a grade change, so a change to this layout alters both
// messages.
struct CSPACKET_QUESTVALUE {
  std::uint32_t ID = 0;
  std::uint32_t value = 0;
  std::uint32_t grade = 0;
  std::uint32_t changeCount = 0;
  void Layout(Codec& io) { io(ID, value, grade, changeCount); }
};

// A finished quest needs only its id. A record is used instead of a bare integer, so the lists in
// the quest info and the completion reply share one layout.
struct CSPACKET_QUESTDONEINFO {
  std::uint32_t questID = 0;
  void Layout(Codec& io) { io(questID); }
};

struct Request_Quest_Info : RequestPacket {
  using RequestPacket::RequestPacket;
};

// Open quests, finished quests and scrolls travel as three separate lists. Since result comes
// first, it is known before the lists are handled.
struct Receive_Quest_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint8_t result = 0; // 2 when the quests that the client knows are no longer valid
  std::vector<CSPACKET_QUESTVALUE> lst_info;
  std::vector<CSPACKET_QUESTDONEINFO> lst_Doneinfo;
  std::vector<CSPACKET_QUESTSCROLLINFO> lst_scrollInfo;
  void Layout(Codec& io) override { io(result, lst_info, lst_Doneinfo, lst_scrollInfo); }
};

struct Request_Quest_Progress : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t npcID = 0;
  std::uint32_t questID = 0;
  void Layout(Codec& io) override { io(npcID, questID); }
};

struct Receive_Quest_Progress : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t questID = 0;
  void Layout(Codec& io) override { io(questID); }
};

struct Request_Quest_Complete : RequestPacket {
  using RequestPacket::RequestPacket;
  // Takes 32 bits although it acts as a flag. The replies use the same width, and narrowing it on
  // one side would shift the fields that follow.
  std::uint32_t IsScrollType = 0;
  std::uint32_t npcID = 0;
  std::uint32_t questID = 0;
  void Layout(Codec& io) override { io(IsScrollType, npcID, questID); }
};

struct Receive_Quest_Complete : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t IsScrollType = 0; // 1 when a scroll gave the quest
  std::uint32_t QuestType = 0;
  std::uint32_t CompleteQuestID = 0;
  // Gold and Crystal are 32 bits wide here but 64 bits in the reply to a grade change, so code
  // can't treat the two replies alike.
  std::uint32_t Gold = 0;
  std::uint32_t Crystal = 0; // the player's crystals after the reward; 0: unchanged
  bool levelUp = false;
  std::uint32_t m_nCurrentLevel = 0;
  std::uint64_t m_nLevelExp = 0;
  std::vector<CSPACKET_QUESTDONEINFO> lst_Doneinfo;
  std::vector<CSPACKET_EQUIPITEMINFO> lst_BaseItemInfo;
  void Layout(Codec& io) override;
};

// Comes from the server without a request of its own. It repeats only the scroll flag and quest id
// of the completion reply, with no rewards or level.
struct Receive_Quest_Complete_Notify : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t IsScrollType = 0;
  std::uint32_t CompleteQuestID = 0;
  void Layout(Codec& io) override { io(IsScrollType, CompleteQuestID); }
};

struct Request_Quest_Grade_Change : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t questID = 0;
  void Layout(Codec& io) override { io(questID); }
};

struct Receive_Quest_Grade_Change : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t Gold = 0;
  std::uint64_t Crystal = 0;
  std::uint64_t CrystalRed = 0;
  // Carries the full record, including the grade, so the client can replace its entry for this
  // quest instead of working out the change.
  CSPACKET_QUESTVALUE questInfo;
  void Layout(Codec& io) override { io(Gold, Crystal, CrystalRed, questInfo); }
};

struct Request_Quest_GiveUp : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t questID = 0;
  void Layout(Codec& io) override { io(questID); }
};

struct Receive_Quest_GiveUp : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t questID = 0;
  void Layout(Codec& io) override { io(questID); }
};

struct Request_Quest_DirectMove : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t questID = 0;
  void Layout(Codec& io) override { io(questID); }
};

// Like the quest record but without grade and changeCount, so the two aren't interchangeable on
// the wire.
struct CSPACKET_ACHIEVEMENTINFO {
  std::uint32_t ID = 0;
  std::uint32_t value = 0;
  void Layout(Codec& io) { io(ID, value); }
};

struct CSPACKET_ACHIEVEMENT_DONEINFO {
  std::uint32_t ID = 0;
  void Layout(Codec& io) { io(ID); }
};

struct Request_Achievement_Info : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_Achievement_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::vector<CSPACKET_ACHIEVEMENTINFO> lst_info;
  std::vector<CSPACKET_ACHIEVEMENT_DONEINFO> lst_doneInfo;
  void Layout(Codec& io) override { io(lst_info, lst_doneInfo); }
};

// Uses the same record as the open list in the info reply, so both can update the client's entries
// in the same way. Finished achievements have no list here.
struct Receive_Achievement_Change : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::vector<CSPACKET_ACHIEVEMENTINFO> lst_info;
  void Layout(Codec& io) override { io(lst_info); }
};

struct Request_Achievement_Complete : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t m_nAchievementID = 0;
  void Layout(Codec& io) override { io(m_nAchievementID); }
};

struct Receive_Achievement_Complete : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t m_nAchievementID = 0;
  void Layout(Codec& io) override { io(m_nAchievementID); }
};

// Has no fields: the message id alone asks for everything that can be claimed.
struct Request_Achievement_All_Complete : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_Achievement_All_Complete : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // Since the request names no achievement, this list is how the client learns which ones were
  // affected. The ids are bare integers, not records.
  std::vector<std::uint32_t> listAchievement;
  void Layout(Codec& io) override { io(listAchievement); }
};

struct CSPACKET_DAILYQUEST_INFO {
  std::uint32_t ID = 0;
  std::uint32_t value = 0;
  std::uint64_t resetDate = 0; // seconds since 1970
  void Layout(Codec& io) { io(ID, value, resetDate); }
};

// Drops the value but keeps resetDate, which the finished records of quests and achievements don't
// have.
struct CSPACKET_DAILYQUEST_DONEINFO {
  std::uint32_t ID = 0;
  std::uint64_t resetDate = 0; // seconds since 1970
  void Layout(Codec& io) { io(ID, resetDate); }
};

struct Request_DailyQuest_Info : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_DailyQuest_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::vector<CSPACKET_DAILYQUEST_INFO> lst_info;
  std::vector<CSPACKET_DAILYQUEST_DONEINFO> lst_doneinfo;
  void Layout(Codec& io) override { io(lst_info, lst_doneinfo); }
};

struct Receive_DailyQuest_Change : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::vector<CSPACKET_DAILYQUEST_INFO> lst_info;
  void Layout(Codec& io) override { io(lst_info); }
};

struct Request_DailyQuest_Complete : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t m_nAchievementID = 0; // id of the daily quest
  void Layout(Codec& io) override { io(m_nAchievementID); }
};

struct Receive_DailyQuest_Complete : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // Called questID here, although the request names its id m_nAchievementID.
  std::uint32_t questID = 0;
  void Layout(Codec& io) override { io(questID); }
};

struct Request_Daily_Quest_All_Complete : RequestPacket {
  using RequestPacket::RequestPacket;
  // Narrows the claim to one type of daily quest, whereas the request for all achievements has no
  // such field.
  std::uint8_t m_nDailyQuestType = 0;
  void Layout(Codec& io) override { io(m_nDailyQuestType); }
};

struct Receive_Daily_Quest_All_Complete : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::vector<std::uint32_t> listDailyQuest;
  void Layout(Codec& io) override {
    // Steps over one byte that no field keeps. Without this the list would start one byte too
    // early and its contents would come out shifted.
    io.Skip(1);
    io(listDailyQuest);
  }
};
