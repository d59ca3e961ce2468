/*
 * Drives the skill window against the practice server and compares three views of the same state:
 * what the window shows, what the client's `UserInfo` holds and what the server has recorded. Most
 * tests open the window, choose a skill, tap and then wait some frames or a fraction of a second,
 * because a change counts only once the server has answered. Where a test needs an unusual state,
 * it writes it into the records first and then opens the window or has the server send its list
 * again.
 */
#include "combat/heroes/player_unit_controller2.h"
#include "combat/skills/skill_info.h"
#include "core/settings/game_option.h"
#include "engine/scene/assets.h"
#include "engine/widgets/label.h"
#include "gear/skills/ui_panel_skill_desc.h"
#include "gear/skills/ui_skill_setting.h"
#include "gear/skills/ui_skill_slot.h"
#include "gear/skills/ui_skill_upgrade_status_view.h"
#include "hud/ui_buttons.h"
#include "kit/look.h"
#include "kit/skill_game.h"
#include "player/account/cool_times.h"
#include "player/records_of.h"
#include "player/stats/number_texts.h"
#include "practice/world/hero/hero_load.h"
#include "protocol/hero/skills.h"
#include "tables/local_text.h"
#include "tables/rows/skill_tables.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// `hundredCuts` has levels 1 to 5 and then becomes `awakened`, which starts at level 6.
// `weaponMastery` and `hardSkin` are on the passive tab, `demonBlood` on that of the
// metamorphosis.
constexpr std::int32_t hundredCuts = 3106, awakened = 3107, oneSword = 3109, bloodlust = 3118,
                       weaponMastery = 6110, hardSkin = 6112, demonBlood = 1015;

class SkillWindow : public SkillGame {
 public:
  // The window keeps its own count of free points, so it is compared with the server's and with
  // what `FreePoints` returns.
  void ExpectSamePoints() {
    EXPECT_EQ(Window().curRemainSkillpoint, ServersHero().FreeSkillPoints());
    EXPECT_EQ(Window().FreePoints(), Window().curRemainSkillpoint);
  }
  static std::array<std::int32_t, 5> Pad() { return UserInfo::instance().GetCurrentCharacterSkill(); }
  // Selects through the window's method instead of a tap, so the skill need not be visible in the
  // list. The window may change its tab to suit the skill.
  static void Choose(std::int32_t skill) {
    Window().Select(UserInfo::instance().FindEquipSkill(skill));
    Frame(2);
  }
  static std::string Local(std::string_view key) { return Text(key); }
  static std::string FirstName() {
    return Window().Object().GetBelow<UI_SkillSlot>()->Object().Find("Label_SkillName")->Get<Label>()->Text();
  }
};

} // namespace

TEST_F(SkillWindow, ASkillRisesUntilItAwakensAndStaysOnItsButton) {
  Open();
  ExpectGoodLooks("UI SkillManagement(Clone)");
  ASSERT_EQ(Window().selectSkill->ID, hundredCuts);
  // The skill starts at level 1, so four rounds end at 5, the last level before it awakens.
  for (int level = 2; level <= 5; ++level) {
    LevelUp();
    ASSERT_EQ(Window().selectSkill->Lv, level);
  }
  ExpectSamePoints();
  const std::string next = fmt::format("{}Group_Info/Info_NotMax/LvInfo_Awakened", desc);
  EXPECT_TRUE(IsShown(next));
  // At level 5 the panel describes the awakened skill at level 6 as if it were already reached.
  EXPECT_EQ(TextAt(next + "/Label_Desc"),
            UI_PanelSkillDesc::GetActiveSkillLevelDescString(awakened, 6, true));
  ExpectGoodLooks("Skill_Center/Panel_SkillDesc");
  LevelUp();
  // The awakened skill has no further awakening to announce, so the panel must go.
  EXPECT_FALSE(IsShown(next));
  EXPECT_EQ(Window().selectSkill->ID, awakened);
  EXPECT_EQ(Window().selectSkill->Lv, 6);
  EXPECT_EQ(Pad()[0], awakened);
  // The new number replaces the old one in all of the server's sets, not only in the one in use.
  for (const auto& set : ServersSkills().sets) EXPECT_EQ(set[0], awakened);
  ExpectSamePoints();
}

TEST_F(SkillWindow, TwoTapsAskOnce) {
  Open();
  // The second call comes at once and the third after 0.3 seconds. Both are dropped rather than
  // kept for later: the level is 2 after 0.6 seconds, and the next call makes it 3.
  for (int tap = 0; tap < 2; ++tap) Window().UpgradeSkillLevel();
  Wait(0.3);
  Window().UpgradeSkillLevel();
  Wait(0.3);
  EXPECT_EQ(Servers(hundredCuts).skillLevel, 2u);
  Window().UpgradeSkillLevel();
  Window().CloseSkillManagement(); // before the answer
  Wait(0.6);
  // The answer came while the window was closed, so reopening must show level 3 without asking
  // again.
  Open();
  EXPECT_EQ(Window().selectSkill->Lv, 3);
  ExpectSamePoints();
}

TEST_F(SkillWindow, EachLevelIsAskedFor) {
  Open();
  // The second round shows that an earlier yes does not count for the next level.
  for (const std::uint32_t level : {2u, 3u}) {
    Tap(levelUp);
    Wait(1);
    // The tap alone only brings up the question. Even after a second nothing has reached the
    // server, and it takes the yes to raise the level.
    EXPECT_EQ(Servers(hundredCuts).skillLevel, level - 1);
    Tap(yes);
    EXPECT_TRUE(InTime([&] { return Servers(hundredCuts).skillLevel == level; }));
    // Without this pause the next request could fall into the time in which the window drops them.
    Wait(0.6);
  }
}

TEST_F(SkillWindow, RunesPassivesAndTheDemonFormRiseToo) {
  Open();
  EXPECT_EQ(std::stof(TextAt("Group_CoolTime/Label_cooltime_value")),
            SkillLevelRow(hundredCuts, 1)->coolTime);
  Tap("Skill_Right/Panel_ActiveMain/Rune1");
  ASSERT_EQ(Window().curTab, SKILLTAB::Rune);
  ExpectGoodLooks("UI SkillManagement(Clone)");
  // On the rune tab the same button raises the chosen rune instead of the skill, and the window
  // must stay on that tab afterwards.
  LevelUp();
  EXPECT_EQ(Window().selectSkill->Rune[0].Value, 1);
  EXPECT_EQ(Window().curTab, SKILLTAB::Rune);
  ExpectSamePoints();

  Tap("InvenTab_Group/Tab_Passive");
  ASSERT_EQ(Window().selectSkill->ID, weaponMastery);
  ExpectGoodLooks("UI SkillManagement(Clone)");
  // Taken before both passive skills rise, so the check further down also shows that the two
  // together cost no more than 10 crystals.
  const auto power = ServersHero().purse.Amount(WealthType::Crystal);
  LevelUp();
  EXPECT_EQ(Servers(weaponMastery).skillLevel, 2u);
  Choose(hardSkin);
  LevelUp("Skill_Center/Panel_SkillDesc/Btn_OpenUpgradeCashPassiveSkill");
  EXPECT_EQ(Servers(hardSkin).skillLevel, 2u);
  EXPECT_EQ(ServersHero().purse.Amount(WealthType::Crystal), power - 10);
  // Remembered to show that choosing the demon form changes the tab but not the list beside it.
  const std::string first = FirstName();
  Choose(demonBlood);
  EXPECT_EQ(Window().curTab, SKILLTAB::Metamorphosis);
  EXPECT_EQ(FirstName(), first) << "the list still shows the passive skills";
  ExpectGoodLooks("UI SkillManagement(Clone)");
  LevelUp();
  EXPECT_EQ(Servers(demonBlood).skillLevel, 2u);
  ExpectSamePoints();
}

// Puts the skill on a button, takes it off, and replaces another one.
TEST_F(SkillWindow, ASkillMovesOnThePadWhenTheServerHasAgreed) {
  // The pad can't be changed while a button cools down, so the test waits until none does.
  ASSERT_TRUE(InTime([] { return !ThisHero().Of<CoolTimes>().IsAnyCooling(); }));
  Open();
  const auto before = Pad();
  ASSERT_EQ(before[0], hundredCuts);
  struct Case {
    int slot;
    std::array<std::int32_t, 5> after;
  };
  // `hundredCuts` stays chosen and starts on slot 0. Moving it to 1 swaps it with the skill there,
  // and a tap on its own slot takes it off. Put on slot 4 from outside the pad, it replaces
  // `before[4]`, which is gone from then on. The last move swaps it with the empty slot 1, so slot
  // 4 becomes 0.
  const Case cases[] = {
      {1, {before[1], hundredCuts, before[2], before[3], before[4]}},
      {1, {before[1], 0, before[2], before[3], before[4]}},
      {4, {before[1], 0, before[2], before[3], hundredCuts}},
      {1, {before[1], hundredCuts, before[2], before[3], 0}},
  };
  for (const auto& [slot, after] : cases) {
    Tap("Skill_Right/Panel_ActiveMain/Btn_ChangeSkill");
    // The slots in the window are counted from 1, those of the pad from 0.
    Tap(fmt::format("Panel_SkillSettingDesc/Group_Popup/SkillPadSlot/Slot{}/Button", slot + 1));
    Frame(3);
    EXPECT_EQ(Pad(), after);
    EXPECT_TRUE(std::ranges::equal(ServersSkills().Chosen(), after));
    EXPECT_FALSE(Window().panel_skillSettingDesc->IsOpen());
  }
  EXPECT_FALSE(UI_Buttons::instance->IsManualSkillButton(E_BUTTONS::SKILL2));

  Window().OnTouch_SkillSetting();
  Frame(2);
  ExpectGoodLooks("Panel_SkillSettingDesc/Group_Popup");
  // With a button cooling down, the tap on the first slot must leave the pad as the fourth case
  // left it.
  ThisHero().Of<CoolTimes>().Start(E_BUTTONS::SKILL1, 5);
  Tap("Panel_SkillSettingDesc/Group_Popup/SkillPadSlot/Slot1/Button");
  EXPECT_EQ(Pad(), cases[3].after);
}

TEST_F(SkillWindow, AListThatArrivesWhileItIsOpenIsShown) {
  Open();
  const int before = Window().curRemainSkillpoint;
  // Changes only the server's record. The client learns of it from the list that is sent next, not
  // from anything the player did in the window.
  ServersSkills().boughtPoints += 3;
  practice::SendSkills(server.world, Client());
  Frame(3);
  EXPECT_EQ(Window().curRemainSkillpoint, before + 3);
}

TEST_F(SkillWindow, AnotherSetComesFromTheEditor) {
  ASSERT_TRUE(InTime([] { return !ThisHero().Of<CoolTimes>().IsAnyCooling(); }));
  // The set is written on both sides, since the client gets no new list before the editor is used.
  ServersSkills().sets[2] = {3109, 0, 0, 0, 0};
  UserInfo::instance().skillSets[2] = {3109, 0, 0, 0, 0};
  Open();
  Window().OnTouch_SkillSetting();
  Tap("Panel_SkillSettingDesc/Group_Popup/SkillPadSlot/SkillSet/Btn_SkillSet2");
  Frame(3);
  // 3109 is `oneSword`, so the pad now holds the third set.
  EXPECT_EQ(Pad(), (std::array{oneSword, 0, 0, 0, 0}));
  EXPECT_TRUE(IsShown("Btn_SkillSet2/On"));
  EXPECT_FALSE(IsShown("Btn_SkillSet0/On"));
}

TEST_F(SkillWindow, PointsComeBackForAPriceAndMoreAreBought) {
  Open();
  LevelUp();
  LevelUp();
  // Taken after two levels were paid for, so resetting the skill must give back exactly 2 points
  // for 1000 gold.
  const std::int32_t free = Window().curRemainSkillpoint;
  const auto gold = ServersHero().purse.Amount(WealthType::Gold);
  Tap("Panel_SkillPoint/Btn_ResetPoint");
  ExpectGoodLooks("Panel_ResetPoint/Group_Popup");
  Tap("Panel_ResetPoint/Group_Popup/Frame/Btn_Confirm");
  Frame(3);
  EXPECT_EQ(Window().selectSkill->Lv, 1);
  EXPECT_EQ(Window().curRemainSkillpoint, free + 2);
  EXPECT_EQ(ServersHero().purse.Amount(WealthType::Gold), gold - 1000);
  EXPECT_FALSE(IsShown("Panel_ResetPoint/Group_Popup"));

  // Puts the skill at level 8 directly instead of earning it, and sends the list so that the
  // client agrees. The window is then opened anew.
  ServersSkills().Become(*ServersSkills().Find(hundredCuts), awakened);
  ServersSkills().Find(awakened)->skillLevel = 8;
  practice::SendSkills(server.world, Client());
  Frame(3);
  Window().CloseSkillManagement();
  Open();
  Tap("Panel_SkillPoint/Btn_ResetPoint");
  // Resets all skills instead of just the chosen one.
  Tap("Panel_ResetPoint/Group_Popup/Frame/All");
  Tap("Panel_ResetPoint/Group_Popup/Frame/Btn_Confirm");
  Frame(3);
  // A reset also undoes the awakening, both in the window and on the pad.
  EXPECT_EQ(Window().selectSkill->ID, hundredCuts);
  EXPECT_EQ(Pad()[0], hundredCuts);
  EXPECT_EQ(Window().curUseSkillPoint, 0);
  ExpectSamePoints();

  const std::int32_t all = Window().maxSkillpoint;
  Tap("Panel_SkillPoint/Btn_AddPoint");
  ExpectGoodLooks("Panel_BuyPoint/Group_Popup");
  // Three taps must buy exactly three points, which raise the maximum and are recorded as bought.
  for (int i = 0; i < 3; ++i) Tap("Panel_BuyPoint/Group_Popup/Frame/Btn_Plus");
  Tap("Panel_BuyPoint/Group_Popup/Frame/Btn_Buy");
  Frame(3);
  EXPECT_EQ(Window().maxSkillpoint, all + 3);
  EXPECT_EQ(UserInfo::instance().GetCurrentCharacterStatus().BuySkillPoint, 3);
}

TEST_F(SkillWindow, AStrongSkillBuildsOnAnother) {
  constexpr std::int32_t tornado = 3115, swaying = 3112;
  Open();
  Choose(tornado);
  EXPECT_TRUE(TextAt("Label_DescSkill_Desc").ends_with("Swaying Attack at level 2."));
  // The action pad describes the skill with the same text.
  EXPECT_EQ(PlayerUnitController2::FindSkillDesc(tornado), TextAt("Label_DescSkill_Desc"));
  // The button is dimmed while the condition is unmet, and a tap on the dimmed image explains why.
  Tap("Btn_OpenUpgradeSkill/Btn_Image/img_dimmed");
  Frame();
  EXPECT_EQ(TextAt("UI_Tooltip"), "Raise Swaying Attack to level 2 first.");
  // Calls the method directly, past the dimmed button, so that the request gets as far as the
  // server.
  Window().UpgradeSkillLevel(); // the server refuses it, too
  Wait(0.6);
  EXPECT_EQ(Servers(tornado).skillLevel, 1u);
  // One level brings `swaying` from 1 to 2, which is just enough for `tornado` to rise.
  Choose(swaying);
  LevelUp();
  Choose(tornado);
  LevelUp();
  EXPECT_EQ(Servers(tornado).skillLevel, 2u);
}

TEST_F(SkillWindow, ItsBackKeyClosesOneThingAtATime) {
  Open();
  Open(SKILLTAB::Passive); // the window is open already
  // Opening it a second time must not change the tab that the player is on.
  EXPECT_EQ(Window().curTab, SKILLTAB::Active);
  Tap("Group_Title/SkillSlot");
  ExpectGoodLooks("Panel_UpgradeSkill/Group_Popup");
  EXPECT_EQ(TextAt("Panel_UpgradeSkill/Group_Popup/Frame/Group_Title/Label_DescSkillName"),
            Text("IDS_Skill_3106"));
  EXPECT_NE(TextAt("Panel_UpgradeSkill/Group_Popup/Frame/InfoSlot/NotMax/Before/Number"),
            TextAt("Panel_UpgradeSkill/Group_Popup/Frame/InfoSlot/NotMax/After/Number"));
  // The first press closes just the popup, the second one the window.
  Back();
  EXPECT_TRUE(Window().IsSkillManagement);
  Back();
  EXPECT_FALSE(Window().IsSkillManagement);
  Open(SKILLTAB::Metamorphosis);
  EXPECT_EQ(Window().selectSkill->ID, demonBlood);
  Tap("Panel_TopMenu/BackGroup/Btn_Back");
  EXPECT_FALSE(Window().IsSkillManagement);
  // Closing by key and by button must both take their entries off the stack, or a later press of
  // the back key would meet something that is no longer there.
  EXPECT_TRUE(SupportManager::instance->UI_STACK.empty());
}

// The popup's number is also in the text that the window behind it shows.
TEST_F(SkillWindow, ThePopupSaysWhatTheLevelGives) {
  constexpr std::int32_t battleShout = 3304, catapult = 3413, heal = 3501, greatHeal = 3503;
  constexpr std::string_view view = "Panel_UpgradeSkill/Group_Popup/Frame/InfoSlot";
  Open();
  Tap("Group_Title/SkillSlot");
  for (const auto& [skill, level] :
       {std::pair(bloodlust, 1), {battleShout, 2}, {catapult, 3}, {heal, 1}, {greatHeal, 14}}) {
    // Fills the view directly, so the hero need not know these skills or have these levels.
    Window().Object().GetBelow<UI_SkillUpgradeStatusView>()->InitStatusView_ActiveDamage(skill, level);
    // The left column shows the given level and the right one the next, so level 14 is compared
    // with the texts for 14 and 15.
    for (const auto& [column, shown] : {std::pair("Before", level), {"After", level + 1}}) {
      std::string number = TextAt(fmt::format("{}/NotMax/{}/Number", view, column));
      ASSERT_TRUE(number.ends_with('%')) << number;
      number.pop_back();
      // The space keeps a number from matching the end of a longer one, such as 50 in 150.
      EXPECT_THAT(UI_PanelSkillDesc::GetActiveSkillLevelDescString(skill, shown, true),
                  testing::HasSubstr(" " + number));
    }
  }
}

TEST_F(SkillWindow, OneEditionListsAllSkillsAndPaysWithBooksAndGold) {
  GameOption::instance->servermode = e_Server_Mode::KW;
  // The window was built for the other edition, so it is destroyed and made again from its
  // template once the mode is set.
  Window().Object().DestroyNow();
  LoadTemplate("Prefabs/OutGame/SkillManagement/SkillManager")->CopyUnder(SupportManager::instance->Object());
  Open();
  ExpectGoodLooks("UI SkillManagement_KW(Clone)");
  Choose(weaponMastery);
  ExpectGoodLooks("UI SkillManagement_KW(Clone)");
  const auto before = Pad();
  // A passive skill is chosen, and the tap must not put it on a button.
  Tap("Panel_SkillSettingDesc/Group_Popup/SkillPadSlot/Slot1/Button");
  Frame(3);
  EXPECT_EQ(Pad(), before);

  // The server has its own setting for the edition, and it decides what a level costs.
  server.SetEdition(e_Server_Mode::KW);
  // The row of level 1 holds the price of rising from 1 to 2.
  const auto& level = *SkillLevelRow(weaponMastery, 1);
  const int books = ServersHero().bag.Count(level.material_id);
  LevelUp("Skill_Center/Panel_SkillDesc/Btn_UpgradeSkill");
  EXPECT_EQ(Servers(weaponMastery).skillLevel, 2u);
  EXPECT_EQ(ServersHero().bag.Count(level.material_id), books - level.material_count);

  // Takes away whatever is left. With 10 books and a price of 3, for example, 7 remain after the
  // level and all 7 go, so the next one can't be paid for.
  practice::ChangeItems(server.world, Client(), static_cast<std::uint32_t>(level.material_id),
                        -(books - level.material_count));
  Frame(4);
  Tap("Skill_Center/Panel_SkillDesc/Btn_UpgradeSkill/Btn_Image/img_dimmed");
  Frame();
  EXPECT_EQ(TextAt("UI_Tooltip"), Text("IDS_NMake_Fail Desc"));
}

// Later grades replace earlier ones. No skill is lost if another one has the same number.
TEST_F(SkillWindow, TheListHoldsEverySkillOnce) {
  auto& known = UserInfo::instance().GetCurrentCharacterStatus().Skills;
  // All skills but `bloodlust` share the number 900, so a list that kept one skill per number
  // would lose most of them.
  for (const auto& skill : known) skill->TypeIndex = skill->ID == bloodlust ? 0 : 900;
  known.push_back(std::make_shared<CSkillV>(awakened, 6, 900, 1));
  known.push_back(std::make_shared<CSkillV>(987654, 1));
  Open();
  std::vector<std::int32_t> ids;
  for (const auto& skill : Window().listActiveSkill) ids.push_back(skill->ID);
  // `bloodlust` leads with the lowest number. `awakened` stands in for `hundredCuts`, and 987654
  // is left out.
  EXPECT_EQ(ids, (std::vector{bloodlust, awakened, oneSword, 3112, 3115}));
}

TEST_F(SkillWindow, AHeroWithOneSkillHasEmptyTabs) {
  // Only the first skill remains, which is `hundredCuts`, so the passive tab has nothing to
  // select.
  UserInfo::instance().GetCurrentCharacterStatus().Skills.resize(1);
  Open();
  Tap("InvenTab_Group/Tab_Passive");
  EXPECT_FALSE(Window().selectSkill);
  Tap("InvenTab_Group/Tab_Active");
  EXPECT_EQ(Window().selectSkill->ID, hundredCuts);
}

TEST_F(SkillWindow, LevelsAreToldInWords) {
  const auto text = [](std::int32_t id, int level, bool now) {
    return UI_PanelSkillDesc::GetActiveSkillLevelDescString(id, level, now);
  };
  const auto damage = [](float value) { return CommonMethod::GetOptionText(2001, value); };
  EXPECT_EQ(text(hundredCuts, 1, true), Text("Skill_desc07", std::array{damage(12500), Local("Knockdown")}));
  // The text for the next level names the new value and the gain: 12750 - 12500 = 250.
  EXPECT_EQ(text(hundredCuts, 1, false),
            Text("Skill_nextdesc07", std::array{damage(12750), damage(250), Local("Knockdown")}));
  // Level 5 is the last before the awakening, so there is no next level to describe.
  EXPECT_EQ(text(hundredCuts, 5, false), "");
  EXPECT_THAT(text(3112, 1, true), testing::HasSubstr("30%")); // chance of bleeding
  // An unknown skill gives an empty text instead of an error.
  EXPECT_EQ(text(987654, 1, true), "");
}
