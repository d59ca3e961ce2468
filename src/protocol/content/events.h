/*
 * Declares the packets of the event board in two layers. Receive_Event_TableInfo describes the
 * events themselves, with their texts, dates, missions and rewards, while Receive_Event_Info and
 * Receive_Event_ChangeInfo tell how far the player has come. The layers are joined by numbers: a
 * progress record holds just event and mission ids, so the tables are needed to show it.
 * Request_Event_Complete uses such ids as well. Double gain and survey buttons have their own
 * messages, each in a form for one entry and a form for several.
 */
#pragma once
#include "protocol/wire/packet.h"

// The event board: its tables, the player's progress, hours of double gain, survey buttons.
void AddEventMessages(MessageTable& table);

struct CSPACKET_TABLE_EVENT_LIST {
  std::uint32_t eventID = 0;
  std::uint32_t order = 0;
  std::uint64_t date_start = 0;
  // For example, 86400 is the end of the first day of 1970.
  std::uint64_t date_end = 0; // seconds since 1970
  // The braces matter: without them the seven bytes would start with undefined values, since a
  // std::array of plain integers is not cleared by default.
  std::array<std::uint8_t, 7> showDays{};
  std::array<std::uint8_t, 7> resetDays{};
  std::uint32_t isActive = 0;
  std::uint32_t eventType = 0;
  std::uint32_t event_subID = 0;
  std::uint16_t pageViewLvMin = 0;
  std::uint16_t pageViewLvMax = 0;
  std::string str_url;
  std::string str_title;
  void Layout(Codec& io) {
    io(eventID, order, date_start, date_end, showDays, resetDays, isActive, eventType, event_subID,
       pageViewLvMin, pageViewLvMax, str_url, str_title);
  }
};

struct CSPACKET_TABLE_EVENT_ATTEND_DAY {
  std::uint32_t reward_type = 0;
  std::uint32_t reward_item = 0;
  std::uint32_t reward_count = 0;
  void Layout(Codec& io) { io(reward_type, reward_item, reward_count); }
};

struct CSPACKET_TABLE_EVENT_ATTEND_7DAY {
  std::uint32_t eventID = 0;
  std::string str_Popup_TitleID;
  std::string str_Event_Time;
  std::string str_Popup_Desc_BG;
  std::string str_Addition_TextID;
  CSPACKET_TABLE_EVENT_ATTEND_DAY allclear_rewardInfo;
  // Needs no braces to start at zero, because each element's own members have initialisers.
  std::array<CSPACKET_TABLE_EVENT_ATTEND_DAY, 7> day_rewardInfo;
  void Layout(Codec& io);
};

struct CSPACKET_TABLE_EVENT_ATTEND_MISSION_DAY {
  std::uint32_t mission_count = 0;
  std::uint32_t mission_start = 0;
  std::uint32_t mission_end = 0;
  // Signed here but unsigned in CSPACKET_TABLE_EVENT_ATTEND_DAY. The width is the same, yet a
  // value such as -1 would read there as 4294967295, so take care when copying between them.
  std::int32_t reward_type = 0;
  std::uint32_t reward_item = 0;
  std::uint32_t reward_count = 0;
  void Layout(Codec& io) {
    io(mission_count, mission_start, mission_end, reward_type, reward_item, reward_count);
  }
};

struct CSPACKET_TABLE_EVENT_ATTEND_MISSION_7DAY {
  std::uint32_t eventID = 0;
  std::uint32_t attendType = 0;
  std::string str_List_TitleID;
  std::string str_Popup_TitleID;
  std::string str_Event_Time;
  std::string str_Popup_Desc_BG;
  std::string str_Addition_TextID;
  // The seven days are declared before the reward for clearing them all;
  // CSPACKET_TABLE_EVENT_ATTEND_7DAY declares them the other way round.
  std::array<CSPACKET_TABLE_EVENT_ATTEND_MISSION_DAY, 7> day_missionInfo;
  CSPACKET_TABLE_EVENT_ATTEND_DAY allclear_rewardInfo;
  void Layout(Codec& io);
};

struct CSPACKET_TABLE_EVENT_MISSION_LIST {
  std::uint32_t mission_ID = 0;
  std::uint32_t mission_Type = 0;
  std::uint32_t mission_condition_main = 0;
  std::uint32_t mission_condition_sub = 0;
  std::uint32_t mission_tablecount = 0;
  std::string str_mission_Title;
  std::string str_mission_Desc;
  // The two rewards are separate groups of fields and not a list, so both are part of the layout
  // even when a mission gives just one.
  std::int32_t reward_type_1 = 0;
  std::uint32_t reward_item_1 = 0;
  std::uint32_t reward_count_1 = 0;
  std::int32_t reward_type_2 = 0;
  std::uint32_t reward_item_2 = 0;
  std::uint32_t reward_count_2 = 0;
  void Layout(Codec& io) {
    io(mission_ID, mission_Type, mission_condition_main, mission_condition_sub, mission_tablecount,
       str_mission_Title, str_mission_Desc, reward_type_1, reward_item_1, reward_count_1, reward_type_2,
       reward_item_2, reward_count_2);
  }
};

struct CSPACKET_EVENT_COMMON_REWARD {
  // Just 8 bits, while the reward types of the attendance and mission tables have 32. The records
  // look alike but cannot replace each other on the wire.
  std::uint8_t item_type = 0;
  std::uint32_t item_id = 0;
  std::uint32_t item_value = 0;
  void Layout(Codec& io) { io(item_type, item_id, item_value); }
};

struct CSPACKET_TABLE_EVENT_COMMON_INFO {
  std::uint32_t eventID = 0;
  std::uint32_t subGroupID = 0;
  std::string str_popup_title;
  std::string str_popup_desc;
  std::uint32_t condition_count = 0;
  std::string str_condition;
  std::vector<CSPACKET_EVENT_COMMON_REWARD> list_rewardInfo;
  std::string str_result;
  std::string str_Popup_Desc_BG;
  std::string str_event_title;
  void Layout(Codec& io);
};

struct Receive_Event_TableInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::vector<CSPACKET_TABLE_EVENT_LIST> lst_event;
  std::vector<CSPACKET_TABLE_EVENT_ATTEND_7DAY> lst_attend;
  std::vector<CSPACKET_TABLE_EVENT_ATTEND_MISSION_7DAY> lst_attendMission;
  std::vector<CSPACKET_TABLE_EVENT_MISSION_LIST> lst_eventMission;
  std::vector<CSPACKET_TABLE_EVENT_COMMON_INFO> lst_eventCommon;
  // Five lists in a row without count fields of their own. Each one starts where the one before it
  // ends, so a mistake in the layout of one record spoils the lists that follow.
  void Layout(Codec& io) override {
    io(lst_event, lst_attend, lst_attendMission, lst_eventMission, lst_eventCommon);
  }
};

struct CSPACKET_EVENT_ATTEND {
  std::uint32_t event_ID = 0;
  std::uint32_t event_attend_ID = 0;
  std::uint8_t dayCount = 0;
  std::uint64_t date_last = 0;
  std::uint8_t isReward = 0;
  void Layout(Codec& io) { io(event_ID, event_attend_ID, dayCount, date_last, isReward); }
};

// The progress in one mission. The same record serves inside the days of an attendance event, in
// the list of common events and in the change message, so a new field here alters three packets.
struct CSPACKET_EVENT_MISSION {
  std::uint32_t event_ID = 0;
  std::uint32_t mission_ID = 0;
  std::uint32_t value = 0;
  std::uint8_t isReward = 0;
  void Layout(Codec& io) { io(event_ID, mission_ID, value, isReward); }
};

struct CSPACKET_EVENT_ATTEND_MISSION_DAY_INFO {
  std::uint8_t day = 0;
  std::uint8_t isReward = 0;
  // The number of missions may differ from day to day and may be zero, so the seven day records
  // need not be equally long.
  std::vector<CSPACKET_EVENT_MISSION> listMission;
  void Layout(Codec& io) { io(day, isReward, listMission); }
};

struct CSPACKET_EVENT_ATTEND_MISSION {
  std::uint32_t eventID = 0;
  std::uint32_t event_mission_ID = 0;
  std::uint8_t dayNow = 0;
  std::uint8_t rewardFinal = 0;
  std::array<CSPACKET_EVENT_ATTEND_MISSION_DAY_INFO, 7> attend_dayInfo;
  void Layout(Codec& io);
};

struct Receive_Event_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::vector<CSPACKET_EVENT_ATTEND> lst_eventAttend;
  // Holds whole attendance events with their seven days, whereas the list of the same name in
  // Receive_Event_ChangeInfo holds single missions.
  std::vector<CSPACKET_EVENT_ATTEND_MISSION> lst_eventMission;
  std::vector<CSPACKET_EVENT_MISSION> lst_eventCommon;
  void Layout(Codec& io) override { io(lst_eventAttend, lst_eventMission, lst_eventCommon); }
};

struct Receive_Event_ChangeInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // These records carry event_ID and mission_ID but no day. To update the progress from
  // Receive_Event_Info, look for both ids within the days of the event.
  std::vector<CSPACKET_EVENT_MISSION> lst_eventMission;
  void Layout(Codec& io) override { io(lst_eventMission); }
};

struct Request_Event_Complete : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t eventID = 0;
  std::uint8_t dayConstant = 0;
  std::uint32_t missionID = 0;
  void Layout(Codec& io) override { io(eventID, dayConstant, missionID); }
};

// Has the same three fields as the request, in the same order, so the answer can be understood
// without remembering what was asked. The rewards are not in it.
struct Receive_Event_Complete : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t eventID = 0;
  std::uint8_t dayConstant = 0;
  std::uint32_t missionID = 0;
  void Layout(Codec& io) override { io(eventID, dayConstant, missionID); }
};

struct Request_ServerKill_Info : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t eventID = 0;
  void Layout(Codec& io) override { io(eventID); }
};

struct CSPACKET_EVENT_SERVERKILL_INFO {
  std::uint32_t event_id = 0;
  std::uint32_t mission_id = 0;
  std::string nickName;
  void Layout(Codec& io) { io(event_id, mission_id, nickName); }
};

struct Receive_Event_Serverkill_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // The same field as in the request, which tells answers for different events apart.
  std::uint32_t eventID = 0;
  std::uint32_t killcount_server = 0;
  std::vector<CSPACKET_EVENT_SERVERKILL_INFO> lst_eventMission;
  void Layout(Codec& io) override { io(eventID, killcount_server, lst_eventMission); }
};

struct CSPACKET_EVENT_HOTTIME_INFO_RLT {
  std::uint16_t index = 0;
  std::uint32_t startTime = 0;
  // Half past six in the evening is 18 x 100 + 30 = 1830. Do not subtract such values to get a
  // duration: 1830 - 1745 is 85, though 45 minutes lie between the two times.
  std::uint32_t endTime = 0; // hour x 100 + minute
  std::uint32_t addExpRate = 0;
  // Divide by 10000 to get a factor: a rate of 2500 is 25 percent and adds 400 x 2500 / 10000 =
  // 100 to a gain of 400 gold.
  std::uint32_t addGoldRate = 0; // hundredths of a percent
  void Layout(Codec& io) { io(index, startTime, endTime, addExpRate, addGoldRate); }
};

struct Receive_HotTimeInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_EVENT_HOTTIME_INFO_RLT info;
  void Layout(Codec& io) override { io(info); }
};

struct Receive_HotTimeInfos : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t count = 0;
  std::vector<CSPACKET_EVENT_HOTTIME_INFO_RLT> infos;
  // The count has 16 bits and goes with the list in one step. Each entry has the same layout as
  // the single record in Receive_HotTimeInfo.
  void Layout(Codec& io) override { io.List(count, infos); }
};

struct CSPACKET_EVENT_BUTTON_INFO_RLT {
  std::uint16_t eventindex = 0;
  bool bActive = false;
  std::string strURL;
  void Layout(Codec& io) { io(eventindex, bActive, strURL); }
};

// Carries one button where Receive_EventButtons carries a counted list of the same records, so
// code that handles a record can serve both.
struct Receive_EventButton : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_EVENT_BUTTON_INFO_RLT info;
  void Layout(Codec& io) override { io(info); }
};

struct Receive_EventButtons : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t count = 0;
  std::vector<CSPACKET_EVENT_BUTTON_INFO_RLT> infos;
  void Layout(Codec& io) override { io.List(count, infos); }
};

struct CSPACKET_EVENT_BIT_SCORE {
  std::uint16_t type = 0;
  std::uint32_t score = 0;
  std::uint32_t remainValue = 0;
  std::uint32_t devideValue = 0;
  void Layout(Codec& io) { io(type, score, remainValue, devideValue); }
};

// Unused: the server has no id for this message yet.
struct Receive_Event_Bit_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t startData = 0;
  std::uint64_t endData = 0;
  std::vector<CSPACKET_EVENT_BIT_SCORE> listInfo;
  void Layout(Codec& io) override { io(startData, endData, listInfo); }
};
