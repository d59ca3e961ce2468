/*
 * Declares the messages that accompany a dungeon run: entry counts before it, start time and extra
 * conditions during it, and rewards after it. `Receive_Indun_Success` lists a reward record for
 * several players, while `Receive_Indun_Success_Private` brings a single one of the same type. The
 * extra conditions arrive first as a full set and then change one at a time.
 */
#pragma once
#include "protocol/items/item_records.h"
#include "protocol/wire/packet.h"

// Dungeons and raids that a party plays together.
void AddFieldDungeonMessages(MessageTable& table);

struct Receive_Raid_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t raid_id = 0;
  // A remaining span and not a clock time, so it counts from the moment of arrival: 90 means a
  // minute and a half from then.
  std::uint32_t remain_open_time = 0; // in seconds
  std::uint8_t nPlayCount = 0;
  std::uint8_t nPlayMax = 0;
  void Layout(Codec& io) override { io(raid_id, remain_open_time, nPlayCount, nPlayMax); }
};

struct Request_FieldPlayInfo : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct CSPACKET_FIELDPLAY_INFO {
  std::uint32_t nRegionCode = 0;
  std::uint16_t nPlayCount = 0; // how often the player has entered today
  void Layout(Codec& io) { io(nRegionCode, nPlayCount); }
};

struct Receive_FieldPlayInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t listCount = 0;
  // One entry for each region code, so look a region up by its code and not by its position.
  std::vector<CSPACKET_FIELDPLAY_INFO> listInfo;
  void Layout(Codec& io) override { io.List(listCount, listInfo); }
};

struct Request_Indun_Ready : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Request_Indun_Leave : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_Indun_Start : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // The date and time come as six separate numbers, with no time zone among them.
  std::uint16_t year = 0;
  std::uint16_t month = 0;
  std::uint16_t day = 0;
  std::uint16_t hour = 0;
  std::uint16_t minute = 0;
  std::uint16_t second = 0;
  // A length and not an end time: a run that starts at 20:15:00 with 600 here lasts until
  // 20:25:00.
  std::uint32_t play_time = 0; // in seconds
  void Layout(Codec& io) override { io(year, month, day, hour, minute, second, play_time); }
};

struct CSPACKET_BOSSRAID_ITEM {
  std::uint64_t itemDBIndex = 0;
  ProductType itemType{};
  std::uint32_t itemID = 0;
  std::uint32_t itemAmount = 0;
  void Layout(Codec& io) { io(itemDBIndex, itemType, itemID, itemAmount); }
};

struct CSPACKET_BOSSRAID_REWARD {
  // Tells whose reward this is, which matters in the list of `Receive_Indun_Success`.
  std::uint32_t objectID = 0;
  std::uint64_t totalExp = 0;
  bool isLevelUp = false;
  // 32 bits wide here, while `Receive_Monster_Reward_Info` declares its level with 16.
  std::uint32_t level = 0;
  // The two reward lists go straight to the codec, without a count field like the `countPlayer`
  // that accompanies the list of players.
  std::vector<CSPACKET_BOSSRAID_ITEM> normalReward;
  std::vector<CSPACKET_BOSSRAID_ITEM> addReward;
  void Layout(Codec& io) { io(objectID, totalExp, isLevelUp, level, normalReward, addReward); }
};

struct Receive_Indun_Success : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint8_t clearRank = 0;
  std::uint32_t clearTime = 0; // in seconds
  std::uint16_t countPlayer = 0;
  std::vector<CSPACKET_BOSSRAID_REWARD> lst_itemInfo;
  void Layout(Codec& io) override {
    io(clearRank, clearTime);
    io.List(countPlayer, lst_itemInfo);
  }
};

struct Receive_Indun_Success_Private : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_BOSSRAID_REWARD itemInfo;
  void Layout(Codec& io) override { io(itemInfo); }
};

struct Receive_Indun_AddCondition_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t conditionConut = 0;
  // Runs parallel to `lst_conditionValue`: the entries at the same position belong together, so
  // sort or erase in both lists at once.
  std::vector<std::uint16_t> lst_conditionIndex;
  std::vector<std::int32_t> lst_conditionValue; // amount still missing for each `lst_conditionIndex`
  void Layout(Codec& io) override;
};

struct Receive_Indun_AddCondition_Changed : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // Names one condition, and only its value is sent; the others keep what they had.
  std::uint16_t conditionIndex = 0;
  std::int32_t conditionValue = 0;
  void Layout(Codec& io) override { io(conditionIndex, conditionValue); }
};

struct Receive_Indun_Contribution : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t value = 0;
  void Layout(Codec& io) override;
};
