#pragma once
#include "protocol/packet.h"

// Putting equipment on and taking it off, switching equipment sets, showing costume parts, locks and binding.
void AddEquipmentWearingMessages(MessageTable& table);

struct CSPACKET_INVEN_EQUIP_EQUIP_INFO {
  std::uint64_t item_DB_index = 0;
  std::uint8_t equip_set = 0;
  std::uint8_t equip_type = 0;
  void Layout(Codec& io) { io(item_DB_index, equip_set, equip_type); }
};

struct Request_Equip_Equip : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_INVEN_EQUIP_EQUIP_INFO info;
  void Layout(Codec& io) override { io(info); }
};

struct CSPACKET_INVEN_EQUIP_EQUIP_RLT {
  std::uint64_t item_DB_index = 0;
  std::uint8_t equip_set = 0;
  std::uint8_t equip_type = 0;
  std::uint8_t makeBelong = 0; // not 0 when wearing the item bound it
  void Layout(Codec& io) { io(item_DB_index, equip_set, equip_type, makeBelong); }
};

struct Receive_Equip_Equip : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_INVEN_EQUIP_EQUIP_RLT info;
  void Layout(Codec& io) override { io(info); }
};

struct CSPACKET_INVEN_EQUIP_AUTOEQUIP_INFO {
  std::uint8_t equip_set = 0;
  std::array<std::uint64_t, 9> item_DB_index{}; // one for each part, 0 where none is given
  void Layout(Codec& io) { io(equip_set, item_DB_index); }
};

struct Request_Equip_AutoEquip : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_INVEN_EQUIP_AUTOEQUIP_INFO info;
  void Layout(Codec& io) override { io(info); }
};
