/*
 * Gathers sprite names as constants, so that callers needn't spell them. They are views of string
 * literals and stay valid for the whole run.
 */
#pragma once
#include <string_view>

// Names of the sprites for the battle buttons.
struct ButtonIconName {
  using Name = std::string_view;

  static constexpr Name WARRIOR_SKILL1_1 = "Skill_Active_3104_Icon";
  static constexpr Name WARRIOR_SKILL1_2 = "Skill_Active_3105_Icon";
  static constexpr Name WARRIOR_ATTACK = "Warrior_BaseAttack_Icon";
  static constexpr Name BOW_ATTACK = "Archer_BaseAttack_Icon";
  static constexpr Name MACHO_ATTACK = "Macho_BaseAttack_Icon";
  static constexpr Name SORCERER_ATTACK = "Sorcerer_BaseAttack_Icon";
  static constexpr Name SKILL_DEFAULD = "Skill_Active_None_Icon";
  // These names differ only in their number, so a wrong digit shows another class's picture.
  static constexpr Name WARRIOR_SPECIAL = "specialbtn_01";
  static constexpr Name ARCHER_SPECIAL = "specialbtn_02";
  static constexpr Name MACHO_SPECIAL = "specialbtn_03";
  static constexpr Name SORCERAL_SPECIAL = "specialbtn_04";
};
