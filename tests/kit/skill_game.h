#pragma once
#include "gear/skills/ui_skill_management.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "player/account/skill_record.h"
#include "player/account/user_info.h"

// The skill window in the veteran's town, against the practice server.
class SkillGame : public TownGame {
 public:
  static constexpr std::string_view desc = "Skill_Center/Panel_SkillDesc/",
                                    levelUp = "Skill_Center/Panel_SkillDesc/Btn_OpenUpgradeSkill",
                                    yes = "UI_TitlePopup_TwoButton/Frame/SpriteFrame/ButtonTwo";

  static UI_SkillManagement& Window() { return *UI_SkillManagement::instance; }
  practice::Hero& ServersHero() { return Client().player->Leader(); }
  practice::Skills& ServersSkills() { return ServersHero().skills; }
  const CSPACKET_SKILLINFO& Servers(std::uint32_t id) { return *ServersSkills().Find(id); }

  static void Open(SKILLTAB tab = SKILLTAB::Active) {
    Window().OpenSkillManagement(tab);
    Frame(3);
  }
  // Raises the chosen skill or rune, and answers the question if there is one.
  static void LevelUp(std::string_view button = levelUp) {
    Tap(button);
    Frame(3);
    if (IsShown(yes)) Tap(yes);
    Wait(0.6);
  }
};
