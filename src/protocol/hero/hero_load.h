/*
 * Defines the data of heroes at the moment of entering a town or a field. Each place has a record
 * of what is visible about a hero and a detail record for the player's own, and one message joins
 * the two with the list of item boxes. The lobby and field versions look alike but differ in
 * fields and order, so neither can be read as the other.
 */
#pragma once
#include "protocol/hero/hero_records.h"
#include "protocol/wire/packet.h"

// Heroes as others see them in a town or a field, and all the data that the client receives about its own
// hero on entering.
void AddHeroLoadMessages(MessageTable& table);

// Has no hp or speeds, which the field version carries; the hp of the player's own hero is in the
// lobby detail record instead.
struct CSPACKET_LOBBY_HEROINFO {
  std::uint32_t object_id = 0;
  std::string nickName;
  std::uint32_t character = 0; // the hero's class
  std::uint64_t guildID = 0;
  std::string guild_name;
  std::uint32_t guild_icon_id = 0;
  std::uint8_t grade_in_guild = 0;
  std::uint32_t guildOccupyCastleID = 0;
  std::uint8_t pkState = 0;
  std::uint32_t pkTime = 0;
  std::uint8_t mode = 0;
  std::uint16_t level = 0;
  std::array<std::uint32_t, 4> equip{};
  vector2 pos;
  vector2 dir;
  std::uint8_t EnchantEffectLevel = 0;
  std::uint8_t ArmorEnchantEffectLevel = 0;
  std::uint32_t title_id = 0;
  std::uint32_t vehicleID = 0;
  std::uint8_t vehicleOn = 0; // 1 when riding
  std::uint8_t jobStep = 0;
  std::array<std::uint32_t, 4> costume{};
  std::array<std::uint8_t, 4> nCostumeShow{};
  void Layout(Codec& io);
};

struct CSPACKET_HEROINFO {
  std::uint32_t object_id = 0;
  std::string nickName;
  std::uint32_t character = 0; // the hero's class
  // Here hp belongs to the visible part, so it is known for other heroes in a field too.
  std::uint32_t hp = 0;
  std::uint32_t maxHp = 0;
  std::uint64_t guildID = 0;
  std::string guild_name;
  std::uint32_t guild_icon_id = 0;
  std::uint8_t grade_in_guild = 0;
  std::uint32_t guildOccupyCastleID = 0;
  std::uint8_t temp = 0;
  std::uint8_t state = 0;
  std::uint8_t pkMode = 0;
  std::uint8_t pkState = 0;
  std::uint32_t pkTime = 0;
  std::uint16_t level = 0;
  std::array<std::uint32_t, 4> equip{};
  // Five skills of 16 bits each, while the guild war's m_selectSkill uses 32 bits for its five.
  std::array<std::uint16_t, 5> selectSkills{};
  vector2 pos;
  vector2 dir;
  float moveSpeed = 0;
  float attackSpeed = 0;
  std::uint8_t EnchantEffectLevel = 0;
  std::uint8_t ArmorEnchantEffectLevel = 0;
  std::uint32_t title_id = 0;
  std::uint32_t vehicleID = 0;
  std::uint8_t vehicleOn = 0; // 1 when riding
  std::uint8_t jobStep = 0;
  std::array<std::uint32_t, 4> costume{};
  std::array<std::uint8_t, 4> nCostumeShow{};
  void Layout(Codec& io);
};

// Starts with hp and maxHp, which the field detail leaves to CSPACKET_HEROINFO.
struct CSPACKET_LOBBY_HEROINFO_DETAIL {
  std::uint32_t hp = 0;
  std::uint32_t maxHp = 0;
  std::int32_t nBattlePower = 0;
  std::uint64_t charTotalExp = 0;
  std::uint64_t nCharGold = 0;
  std::uint64_t crytal_green = 0;
  std::uint64_t crytal_red = 0;
  std::uint32_t pkGold = 0;
  std::uint64_t nGuildContribution = 0;
  std::uint64_t nGuildPoint = 0;
  std::uint64_t nMileage = 0;
  std::uint16_t itemInvenMaxSize = 0;
  std::uint8_t equipSet = 0;
  std::int32_t optionSwitch = 0; // a bit for each ClientUserOptionSwitch
  // The number of slots, not of boxes held; the boxes are listed in lst_itemIndex.
  std::uint16_t inventorySize = 0; // number of slots for item boxes
  std::int64_t lastFreeBoxOpenTime = 0;
  std::array<std::uint8_t, 5> bead{};
  void Layout(Codec& io);
};

// Differs from the lobby detail at both ends, with characterGUID first and bEmailExist last, and
// has two pk values where the lobby has one.
struct CSPACKET_HEROINFO_DETAIL {
  std::uint64_t characterGUID = 0;
  std::int32_t nBattlePower = 0;
  std::uint64_t charTotalExp = 0;
  std::uint64_t nCharGold = 0;
  std::uint64_t crytal_green = 0;
  std::uint64_t crytal_red = 0;
  std::uint32_t pkGoldPoint = 0;
  std::uint32_t pkPoint = 0;
  std::uint64_t totalMineExp = 0;
  std::uint64_t nGuildContribution = 0;
  std::uint64_t nGuildPoint = 0;
  std::uint64_t nMileage = 0;
  std::uint16_t itemInvenMaxSize = 0;
  std::uint8_t equipSet = 0;
  std::int32_t optionSwitch = 0; // a bit for each ClientUserOptionSwitch
  std::uint16_t inventorySize = 0; // number of slots for item boxes
  std::int64_t lastFreeBoxOpenTime = 0;
  std::array<std::uint8_t, 5> bead{};
  bool bEmailExist = false;
  void Layout(Codec& io);
};

struct Receive_Lobby_HeroDetailInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_LOBBY_HEROINFO heroInfo;
  CSPACKET_LOBBY_HEROINFO_DETAIL detailInfo;
  // A separate 16-bit number; nothing in this struct ties it to the size of lst_itemIndex.
  std::uint16_t count = 0;
  std::vector<std::uint32_t> lst_itemIndex; // the item boxes that the hero holds
  void Layout(Codec& io) override;
};

// The field counterpart of Receive_Lobby_HeroDetailInfo, with the same four members in the same
// order but its own records for the first two.
struct Receive_HeroDetailInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_HEROINFO heroInfo;
  CSPACKET_HEROINFO_DETAIL detailInfo;
  std::uint16_t count = 0;
  std::vector<std::uint32_t> lst_itemIndex; // the item boxes that the hero holds
  void Layout(Codec& io) override;
};
