/*
 * Tests how the HUD follows a team of heroes of whom one is in play: the healing of the one who
 * rests, the icons of buffs, the buttons a level opens and the demon form. The fixture puts the
 * player's frame under the UI of the stage, and each test then enters with the heroes it needs.
 * Swapping is limited by a cool time, so the tests wait between two swaps.
 */
#include "combat/heroes/player_unit_controller2.h"
#include "game/combat/team/team_game.h"
#include "hud/hud_widgets.h"
#include "hud/ui_button_icons.h"
#include "hud/ui_buttons.h"
#include "hud/ui_shinmu.h"
#include "hud/ui_user_info.h"
#include "kit/window_game.h"
#include "net/world_map_packet_manager.h"
#include "player/account/user_info.h"
#include "tables/rows/kinds/state_attribute.h"

namespace {

class TeamHudTest : public TeamGame {
 public:
  TeamHudTest() { LoadTemplate("Prefabs/HUD/PlayerFrame")->CopyUnder(FindObject("UI")); }

  static void TapSwap() { Tap(UI_UserInfo::instance->Object().Find("SwapInfo/Slide/Swap")->Path()); }
};

TEST_F(TeamHudTest, OnlyTheHeroWhoRestsIsHealed) {
  auto& team = Enter({{LONG_SWARD, BOW}});
  // Shorter than the five seconds waited below, so that the second swap is allowed.
  team.swapCoolTime = 3;
  UnitData& first = *Member(LONG_SWARD).unitData;
  // Without this, the scheduled call could raise the health as well, and the gain would prove
  // nothing about resting.
  Member(LONG_SWARD).CancelCalls("RegeinAddHp");
  first.SetHP(10);
  TapSwap();
  Wait(5);
  EXPECT_EQ(FindWidget<Sprite>(UI_UserInfo::instance->Object(), "Info/Face")->Name(),
            "character_profile_001_big");
  EXPECT_GT(first.hp, 12);

  TapSwap();
  ASSERT_TRUE(Within(2, [&] { return team.GetCurrentCharacterInfo()->e_character == LONG_SWARD; }));
  const int rested = first.hp;
  Wait(2.5);
  // Back in play, he must not gain anything in the next 2.5 seconds.
  EXPECT_EQ(first.hp, rested);
}

TEST_F(TeamHudTest, TheIconsAreThoseOfTheHeroInPlay) {
  auto& team = Enter({{LONG_SWARD, BOW}});
  const auto shown = [] { return TextAt("txt_BuffCount"); };
  UnitData& hero = *Member(LONG_SWARD).unitData;
  hero.AddStateAttribute(hero, 0, static_cast<int>(StateAttribute::ATK_DAM_BUFF), 20, 1);
  EXPECT_EQ(shown(), "1");
  // Each swap is followed by six seconds. The hero is back in play at second 6 and checked at
  // second 12, while the buff of 20 seconds still runs. The second time he is checked at second
  // 24, when it is over.
  for (const char* count : {"", "1", "", ""}) { // the buff has ended when the hero comes back the second time
    team.Swap();
    Wait(6);
    EXPECT_EQ(shown(), count);
  }
}

TEST_F(TeamHudTest, HisOwnLevelOpensAPartnersButtons) {
  NewObject("Network").Add<WorldMap_PacketManager>(); // the stage was entered from a town
  Enter({.heroes = {LONG_SWARD, BOW}, .level = 1});
  // Differs from the level 1 of the heroes in the stage on purpose, so the icon tells which of the
  // two levels was used.
  UserInfo::instance().GetCurrentCharacterStatus().Level = 9;
  UI_ButtonIcons::SetButtonIcon(static_cast<std::int32_t>(BOW), {});
  EXPECT_EQ(UI_Buttons::GetBtnObject(E_BUTTONS::SKILL2)->Get<Sprite>()->Name(), "Skill_Active_None_Icon");
}

TEST_F(TeamHudTest, OnlyAFullGaugeTurnsTheHeroIntoHisDemonForm) {
  Enter({{SORCERER}});
  UI_Shinmu& demon = *UI_Shinmu::instance;
  const std::string button = demon.Object().Path() + "/btn_Shinmu";
  // Just short of a full gauge, so the tap must do nothing. The 2 added below are enough to fill
  // it.
  demon.AccumCharge(2999);
  Tap(button);
  EXPECT_FALSE(demon.isActivateShinmu);

  demon.AccumCharge(2);
  Tap(button);
  Wait(1);
  EXPECT_TRUE(demon.isActivateShinmu);
  // The wait below takes a second off this time, so it has to be longer than that.
  EXPECT_GT(demon.coolTime, 1);
  EXPECT_TRUE(Member(SORCERER).isDemonForm);

  // The demon form's time only starts after half a second, when the hero's body changes.
  Wait(demon.coolTime - 1);
  EXPECT_TRUE(Member(SORCERER).isDemonForm);
  Wait(1.5);
  EXPECT_FALSE(Member(SORCERER).isDemonForm);
}

} // namespace
