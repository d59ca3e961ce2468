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
