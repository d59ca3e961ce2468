#pragma once
#include <array>
#include <cstdint>
#include <string_view>

#include "engine/base/color.h"
#include "engine/scene/component.h"

template <class T>
class Kind;

// Colours and sprites that name plates, the world map and several windows share. There is only one object,
// and it survives scene changes.
class CommonData : public Component {
 public:
  static inline Ref<CommonData> instance;

  static void Describe(Kind<CommonData>& kind);
  void OnCreate() override;

  // Switches on the test mode of the list of floors in the tower of trials.
  bool tower_of_ordeal_test = false;
  int tower_of_ordeal_curr_floor = 5;

  static constexpr float nickname_size = 192; // the widest a name may be

  // Colours by the monster's grade. The first one is for grade 1.
  static constexpr std::array<Color, 5> color_monster_grade{FromRgb(195, 236, 251), FromRgb(209, 244, 207),
                                                            FromRgb(255, 239, 196), FromRgb(255, 111, 103),
                                                            FromRgb(255, 111, 103)};

  // Colour of missing amounts, of losses, and of things that are full.
  static constexpr Color color_lack = FromRgb(223, 71, 42);

  static constexpr Color color_player_state_normal = FromRgb(255, 255, 255);
  static constexpr Color color_player_state_party = FromRgb(137, 205, 255);
  static constexpr Color color_player_state_pvp = FromRgb(218, 111, 255);
  static constexpr Color color_player_state_murderer = FromRgb(255, 118, 103);
  static constexpr Color color_player_state_hostile_guild = FromRgb(255, 118, 103);
  // Colours for the modes in which players may attack each other.
  static constexpr Color color_pk_state_normal = FromRgb(255, 232, 127);
  static constexpr Color color_pk_state_party = FromRgb(110, 204, 236);
  static constexpr Color color_pk_state_guild = FromRgb(112, 233, 101);
  static constexpr Color color_pk_state_murderer = FromRgb(255, 97, 80);
  static constexpr std::string_view sprite_name_player_state_normal = "icon_war_wish_01";
  static constexpr std::string_view sprite_name_player_state_party = "icon_war_wish_02";
  static constexpr std::string_view sprite_name_player_state_pvp = "icon_war_wish_03";
  static constexpr std::string_view sprite_name_player_state_murderer = "icon_war_wish_04";

  static constexpr std::int32_t StageResultTrialOffset = 30000001; // the first floor of the tower of trials
  static constexpr int sealedmemory_stage_count_in_theme = 3;
  static constexpr int Sealedmemory_stage_clear_grade_count = 3; // best grade for clearing a stage
  static constexpr std::string_view sprite_name_sealedmemory_icon = "UI/prefab/Item_BG/item_wealth_05";

  // Tint of a unit while a condition affects it.
  enum class CONDITION_COLOR : std::int32_t {
    NONE,
    SLOW,
    POISON,
    BLEED,
    FREEZE,
    ELECTRIC,
    MAX_CONDITION_COLOR
  };
  static constexpr std::array<Color, 6> ConditionColor{FromRgb(0, 0, 0),     FromRgb(51, 13, 98),
                                                       FromRgb(10, 56, 10),  FromRgb(98, 13, 13),
                                                       FromRgb(34, 93, 113), FromRgb(60, 40, 4)};

  static constexpr std::string_view WARRIOR_ATTACK_ICON_PATH =
      "UI/prefab/Skill_Passive/Warrior_BaseAttack_Icon";
  static constexpr std::string_view BOW_ATTACK_ICON_PATH = "UI/prefab/Skill_Passive/Archer_BaseAttack_Icon";
  static constexpr std::string_view MACHO_ATTACK_ICON_PATH = "UI/prefab/Skill_Passive/Macho_BaseAttack_Icon";
  static constexpr std::string_view SORCERER_ATTACK_ICON_PATH =
      "UI/prefab/Skill_Passive/Sorcerer_BaseAttack_Icon";
  static constexpr std::string_view SKILL_DEFAULD = "Skill_Active_None_Icon";
  static constexpr std::string_view WARRIOR_SPECIAL_ICON_PATH = "UI/prefab/Skill_Passive/specialbtn_01";
  static constexpr std::string_view ARCHER_SPECIAL_ICON_PATH = "UI/prefab/Skill_Passive/specialbtn_02";
  static constexpr std::string_view MACHO_SPECIAL_ICON_PATH = "UI/prefab/Skill_Passive/specialbtn_03";
  static constexpr std::string_view SORCERER_SPECIAL_ICON_PATH = "UI/prefab/Skill_Passive/specialbtn_04";
};
