#pragma once
#include "protocol/guild/guild_records.h"
#include "protocol/wire/packet.h"

// Developing the generals, towers and soldiers with which a guild goes to war.
void AddGuildStrengthMessages(MessageTable& table);

struct CSPACKET_Guild_Unit {
  std::uint16_t unitType = 0; // 1 general, 2 tower, 3 soldier
  std::uint32_t unitId = 0;
  void Layout(Codec& io) { io(unitType, unitId); }
};

struct CSPACKET_Guild_Unit_Injection {
  std::uint16_t injectionType = 0; // 1 general, 2 tower, 3 soldier
  std::uint32_t injectionId = 0; // id of the unit that gets the material
  std::uint32_t injectionValue = 0; // amount of the material
  void Layout(Codec& io) { io(injectionType, injectionId, injectionValue); }
};

// The hero's remaining amount of the material.
struct CSPACKET_Guild_Char_Inven_Item {
  std::uint64_t charIdx = 0;
  std::uint16_t itemType = 0;
  std::uint32_t itemId = 0;
  std::uint32_t itemValue = 0;
  void Layout(Codec& io) { io(charIdx, itemType, itemId, itemValue); }
};

// The material that the player has given to soldiers, generals and towers. There is a limit for each day.
struct CSPACKET_Guild_Char_Unit_Injection {
  std::uint32_t mercValue = 0;
  std::uint32_t mercBossValue = 0;
  std::uint32_t towerValue = 0;
  std::uint64_t lastDate = 0; // seconds since 1970
  void Layout(Codec& io) { io(mercValue, mercBossValue, towerValue, lastDate); }
};

// The soldier, general and tower that the guild develops.
struct CSPACKET_Guild_Grow_Target {
  std::uint32_t growTargetMerc = 0;
  std::uint32_t growTargetMercBoss = 0;
  std::uint32_t growTargetTower = 0;
  void Layout(Codec& io) { io(growTargetMerc, growTargetMercBoss, growTargetTower); }
};

// Selects the unit of its kind that the guild develops.
struct Request_Guild_Setting_Unit : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_Guild_Unit m_GuildUnit;
  void Layout(Codec& io) override { io(m_GuildUnit); }
};

struct Receive_Guild_Setting_Unit : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_Guild_Unit m_GuildUnit;
  void Layout(Codec& io) override { io(m_GuildUnit); }
};

struct Request_Guild_Level_Up_Unit : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_Guild_Unit m_GuildUnit;
  void Layout(Codec& io) override { io(m_GuildUnit); }
};

struct Receive_Guild_Level_Up_Unit : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_Guild_Wealth_Info m_WealthInfo;
  CSPACKET_Guild_War_Unit m_GuildWarUnit;
  void Layout(Codec& io) override { io(m_WealthInfo, m_GuildWarUnit); }
};

struct Request_Guild_Unlock_Unit : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_Guild_Unit m_GuildUnit;
  void Layout(Codec& io) override { io(m_GuildUnit); }
};

struct Receive_Guild_Unlock_Unit : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_Guild_Wealth_Info m_WealthInfo;
  CSPACKET_Guild_War_Unit m_GuildWarUnit;
  void Layout(Codec& io) override { io(m_WealthInfo, m_GuildWarUnit); }
};

// Gives material to a unit.
struct Request_Guild_Injection_Unit : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_Guild_Unit_Injection m_UnitInjection;
  void Layout(Codec& io) override { io(m_UnitInjection); }
};

struct Receive_Guild_Injection_Unit : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_Guild_Char_Inven_Item m_ItemInfo;
  CSPACKET_Guild_War_Unit m_WarUnitInfo;
  CSPACKET_Guild_Char_Unit_Injection m_CharUnitInjection;
  void Layout(Codec& io) override { io(m_ItemInfo, m_WarUnitInfo, m_CharUnitInjection); }
};

struct Request_Guild_Change_Unit : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_Guild_Change_Unit : ReceivePacket {
  using ReceivePacket::ReceivePacket;
};

struct Request_Guild_Tower_Info : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_Guild_Tower_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_Guild_Grow_Target m_GuildGrowTarget;
  std::vector<CSPACKET_Guild_War_Unit> m_listGuildWarUnit;
  std::vector<CSPACKET_Guild_War_Setting> m_listGuildWarSetting;
  CSPACKET_Guild_Char_Unit_Injection m_GuildUnitInjection;
  void Layout(Codec& io) override {
    io(m_GuildGrowTarget, m_listGuildWarUnit, m_listGuildWarSetting, m_GuildUnitInjection);
  }
};
