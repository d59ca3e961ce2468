/*
 * Describes messages as plain structs whose Layout hands the fields to a Codec. The order of the
 * arguments there is the order of the fields in the message, so moving one changes the format,
 * while moving a member declaration does not. Requests derive from RequestPacket, answers and
 * notices from ReceivePacket, and the CSPACKET records are nested inside them with a non-virtual
 * Layout of their own. The vehicle list and the level-up, upgrade and summon answers share one
 * vehicle record.
 */
#pragma once
#include "protocol/wire/packet.h"

// The equipment that heroes wear, the titles before their names and the vehicles that they ride.
void AddHeroLookMessages(MessageTable& table);

// Its objectID belongs to the record, apart from the objectID that messages inherit from
// ReceivePacket, so equips.objectID and objectID are two different members of the messages that
// hold it.
struct CSPACKET_HERO_EQUIP {
  std::uint32_t objectID = 0;
  std::array<std::uint32_t, 4> equips{};
  void Layout(Codec& io);
};

struct Receive_HeroEquip : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_HERO_EQUIP equips;
  void Layout(Codec& io) override;
};

struct Receive_Field_HeroEquip : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_HERO_EQUIP equips;
  void Layout(Codec& io) override;
};

struct Receive_Lobby_ChangeShape : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::array<std::uint32_t, 4> equip_items{};
  std::uint8_t nWeaponEnchantLevel = 0;
  std::uint8_t nArmorEnchantLevel = 0;
  std::array<std::uint32_t, 4> nCostume{};
  std::array<std::uint8_t, 4> nCostumeShow{};
  void Layout(Codec& io) override;
};

// Inherits the fields and Layout of the lobby message, so a change there alters this one too. The
// separate type lets the table bind its own id.
struct Receive_Field_ChangeShape : Receive_Lobby_ChangeShape {
  using Receive_Lobby_ChangeShape::Receive_Lobby_ChangeShape;
};

struct Request_TitleInfo : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct CSPACKET_TITLE_CONDITION_INFO {
  std::uint32_t nTitleID = 0;
  std::array<std::uint32_t, 5> nValue{}; // progress of each condition
  void Layout(Codec& io) { io(nTitleID, nValue); }
};

struct CSPACKET_TITLE_EXPIRE_INFO {
  std::uint32_t titleId = 0;
  std::uint64_t remainTime = 0; // in seconds
  void Layout(Codec& io) { io(titleId, remainTime); }
};

struct Receive_TitleInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t cur_title = 0; // 0 for none
  std::vector<std::uint32_t> listTitles;
  std::uint16_t condition_count = 0;
  std::vector<CSPACKET_TITLE_CONDITION_INFO> listTitleConditions;
  std::uint16_t expire_count = 0;
  std::vector<CSPACKET_TITLE_EXPIRE_INFO> listTitleExpire;
  void Layout(Codec& io) override {
    // The titles go straight to the codec as a vector, while the two lists after them each pass a
    // count member to List.
    io(cur_title, listTitles);
    io.List(condition_count, listTitleConditions);
    io.List(expire_count, listTitleExpire);
  }
};

struct Request_TitleChange : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t title_id = 0; // 0 takes the title off
  void Layout(Codec& io) override { io(title_id); }
};

struct Receive_TitleChange : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t title_id = 0;
  // objectID comes from ReceivePacket, but this override does not call the base Layout, so it must
  // be named here to be part of the message.
  void Layout(Codec& io) override { io(objectID, title_id); }
};

struct Receive_TitleGetNotify : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::vector<std::uint32_t> listTitles;
  void Layout(Codec& io) override { io(listTitles); }
};

// The fields before equipItems take 8 + 4 + 2 + 1 = 15 bytes, and alignment to 8 bytes adds a
// padding byte in memory. Layout passes the fields one by one, so that byte stays out of the
// message.
struct CSPACKET_VEHICLE {
  std::uint64_t dbIndex = 0;
  std::uint32_t id = 0;
  std::uint16_t level = 0;
  std::uint8_t equip = 0; // 1 when chosen for riding
  std::array<std::uint64_t, 2> equipItems{};
  void Layout(Codec& io) { io(dbIndex, id, level, equip, equipItems); }
};

struct Request_VehiclInfo : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_VehicleInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t count = 0;
  std::vector<CSPACKET_VEHICLE> lst_vehicleInfo;
  void Layout(Codec& io) override { io.List(count, lst_vehicleInfo); }
};

struct Request_Vehicle_Change : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t vehicleIndex = 0;
  void Layout(Codec& io) override { io(vehicleIndex); }
};

struct Receive_Vehicle_Change : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t vehicleIndex = 0;
  void Layout(Codec& io) override { io(vehicleIndex); }
};

struct Request_Vehicle_LevelUp : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t vehicleIndex = 0;
  void Layout(Codec& io) override { io(vehicleIndex); }
};

struct Receive_Vehicle_LevelUp : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_VEHICLE vehicleInfo;
  void Layout(Codec& io) override { io(vehicleInfo); }
};

struct Request_Vehicle_Upgrade : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t vehicleIndex = 0;
  void Layout(Codec& io) override { io(vehicleIndex); }
};

struct Receive_Vehicle_Upgrade : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_VEHICLE vehicleInfo;
  void Layout(Codec& io) override { io(vehicleInfo); }
};

// Sends 32 bits, the width of CSPACKET_VEHICLE::id, where change, level-up and upgrade send 64
// bits under the same name, the width of dbIndex. The values are not interchangeable.
struct Request_Vehicle_Summon : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t vehicleIndex = 0; // the kind of vehicle, not one of the player's
  void Layout(Codec& io) override { io(vehicleIndex); }
};

// The record brings the dbIndex of the vehicle, which the request could not contain.
struct Receive_Vehicle_Summon : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_VEHICLE vehicleInfo;
  void Layout(Codec& io) override { io(vehicleInfo); }
};

struct Request_Vehicle_GetOn : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_Vehicle_GetOn : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t vehicleID = 0;
  void Layout(Codec& io) override { io(objectID, vehicleID); }
};

struct Request_Vehicle_GetOff : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_Vehicle_GetOff : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  void Layout(Codec& io) override { io(objectID); }
};
