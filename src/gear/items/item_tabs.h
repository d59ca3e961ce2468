#pragma once
#include <cstdint>

// Tabs of the character window.
enum class CHAR_MANAGEMENT_TAB : std::int32_t {
  INVEN,
  REINFORCE,
  COMBINE,
  EQUIPGEM,
  UPGRADE_COST_ITEM_POPUP,
  INVEN_DETAIL_POPUP,
  EQUIP_DETAIL_POPUP,
  STATUS_INFO,
  SELL_ITEM,
  ENCHANT,
  ENCHANT_RESULT,
  NONE,
  TRANSCENDENCE,
  TRANSCENDENCE_RESULT,
  ALL_DISASSEMBLE,
};

// Tabs of the skill books.
enum class SkillBook_InvenTab : std::int32_t { INVEN, SELL };

// Why a popup of equipment is open: for an item of the bag, for a worn one, for the worn one as a comparison,
// or in the market.
enum class eITEM_POPUP_TYPE : std::int32_t { NONE, SELECT, EQUIP, COMPARE, MARKET };

// The last request of the character window.
enum class eINVEN_PACKET_SEND_TYPE : std::int32_t { NONE, EQUIP, TAKEOFF, CHANGE_RANDOMOPTION, STATUS };
