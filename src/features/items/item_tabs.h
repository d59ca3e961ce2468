#pragma once
#include <cstdint>

// The pages of the character window.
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

// The pages of the skill books.
enum class SkillBook_InvenTab : std::int32_t { INVEN, SELL };

// Why a popup of equipment is open: for a piece of the bag, for one that is worn, for the worn one beside
// that of the bag, or in the market.
enum class eITEM_POPUP_TYPE : std::int32_t { NONE, SELECT, EQUIP, COMPARE, MARKET };

// What the character window last asked the server for.
enum class eINVEN_PACKET_SEND_TYPE : std::int32_t { NONE, EQUIP, TAKEOFF, CHANGE_RANDOMOPTION, STATUS };
