/*
 * Plays through the main menu and the row of shortcuts in a running town, with a practice world as
 * the server. News is caused in that world and has to reach the client before the buttons, dots
 * and locks are read; some tests set the client's records directly instead. Opening the menu puts
 * the HUD aside, so many tests end by asking whether it has come back. Slides take time, and the
 * waits between the steps belong to what is tested.
 */
#include "app/developer/look_check.h"
#include "combat/cameras/main_camera_manager.h"
#include "core/global_util.h"
#include "core/settings/game_option.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "features/shortcuts/ui_shortcut_mmo_hide_button.h"
#include "gear/bag/ui_char_management.h"
#include "gear/skills/ui_skill_management.h"
#include "hud/ui_buttons.h"
#include "kit/changeable_row.h"
#include "kit/look.h"
#include "kit/party_move.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "player/account/unseen_gains.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "player/records_of.h"
#include "player/stats/number_texts.h"
#include "practice/world/debug_commands.h"
#include "practice/world/travel/travel.h"
#include "protocol/content/events.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/system_tables.h"
#include "tables/system_values.h"
#include "ui/hub/notice_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/support_manager.h"
#include "ui/hub/ui_popup_exit.h"
#include "ui/menu/shortcut_slot.h"
#include "ui/menu/ui_main_category.h"
#include "world/field/world_map_field_manager.h"
#include "world/panels/ui_user_info_mmo.h"

using enum eEventDelegate;
using enum WorldMap_SM_Protocol;

namespace {

// Gives the tests short ways to the menu, the shortcuts and the world behind them. The accessors
// dereference the instances, so they work only after SetUp has brought the hero into the town.
class Menus : public TownGame {
 public:
  static UI_MainCategory& Menu() { return *UI_MainCategory::instance; }
  static UI_Shortcut_MMO& Shortcuts() { return *UI_Shortcut_MMO::instance; }
  static SupportManager& Hub() { return *SupportManager::instance; }
  // Reads the switch of the button itself, not whether it can be seen on the screen. The path must
  // exist below Frame.
  static bool IsOn(const std::string& path) { return Shortcuts().Object().Find("Frame/" + path)->Active(); }
  static bool HasDot(const std::string& header) {
    return Menu().Object().FindNamed(header)->Get<ShortcutSlot>()->GetActiveStateDirtyMark();
  }
  // Waits for the menu to slide in. A failed assertion leaves only this helper; the calling test
  // goes on.
  static void OpenMenu() {
    Shortcuts().OnClickExtend();
    Wait(0.3);
    ASSERT_TRUE(Menu().IsUIMainCategory);
  }
  // Taps the slot by its own path, so that it is found in whichever group it lies. That group must
  // be open already.
  static void Click(eEventDelegate action) { Tap(Menu().FindSlot(action)->Object().Path() + "/btn_icon"); }
  static void Back() {
    Strike(Key::Escape);
    Wait(0.4);
  }
  // Runs the command in the practice world, so the news takes the way of a real message. Three
  // frames let it arrive and be shown.
  void HearOf(std::string_view news) {
    ASSERT_TRUE(practice::RunDebugCommand(server.world, news));
    Frame(3);
  }
  void TravelTo(std::int32_t region, std::string_view scene) {
    practice::SendRegionWarp(server.world, Client(), region, {100, 100});
    // The scene alone isn't enough: the hero must have been created in it as well before a test
    // can go on.
    ASSERT_TRUE(InTime([scene] { return ActiveScene() == scene && GlobalUtil::IsCreateLocalPlayer(); }));
    Wait(0.5);
  }
  // Returns the shown buttons, among those that only depend on the scene.
  static std::string ShownButtons() {
    std::string shown;
    for (const std::string name :
         {"Extend", "Armor", "Store", "Post", "Gacha", "Skill", "Tutorial", "event", "SpecialMapLeave",
          "Achievements", "ADAchievements", "GradeGuide", "dailybook", "MyGuild", "GuildWar", "GuildRaid"}) {
      // Each name is followed by a space, also the last one, so the expected texts end with a
      // space too.
      if (IsShown("UI_Shortcut_MMO/Frame/btn_" + name)) shown += name + " ";
    }
    return shown;
  }
  void SetUp() override {
    TownGame::SetUp();
    // Lets the windows that come up on entering appear first, so that they can be closed and no
    // test begins with one open.
    Wait(1);
    CloseUIAll();
  }
};

TEST_F(Menus, AnActionFollowsTheSlidesAndTheBackKeyClosesTheMenuInEveryScene) {
  const auto play = [this](EXIT_POPUP_TYPE afterwards) {
    OpenMenu();
    EXPECT_TRUE(IsWindowOpen());
    EXPECT_EQ(Menu().FindSlot(GUILDWAR)->GetStatus(), eStatusSlot::LOCK);
    Tap("Top_100/btn_icon");
    Wait(0.3);
    // An earlier run of this lambda has logged the same message, which would satisfy the
    // expectation below.
    log.clear();
    Click(EQUIPMENT);
    // The action may start only after the menu has slid out: not yet after 0.22 seconds, but
    // within 0.37.
    Wait(0.22);
    EXPECT_FALSE(Logged("MainCategory : EQUIPMENT"));
    Wait(0.15);
    EXPECT_TRUE(Logged("MainCategory : EQUIPMENT"));
    EXPECT_TRUE(UI_CharManagement::instance->IsInventory);
    Back();
    EXPECT_FALSE(IsWindowOpen());

    OpenMenu();
    Back();
    EXPECT_TRUE(IsShown("btn_Extend"));
    // Long enough for the reply to a tap that opened nothing. Closing the menu with the back key
    // must not cause that reply.
    Wait(1.8);
    EXPECT_FALSE(FindText("IDS_System_NotOpenYet"));
    // With the menu closed, this key reaches the scene, and its meaning there is what the caller
    // passes in.
    Back();
    EXPECT_EQ(TakeExitPopup(), afterwards);
  };
  play(EXIT_POPUP_TYPE::EXIT);

  // The shortcuts are hidden before the hero leaves for the mine, because they must still be
  // hidden on arrival, with the frame pushed up beyond 300.
  Shortcuts().menuHideButton->HideMenu();
  Shortcuts().OnClickMine();
  ASSERT_TRUE(InTime([] { return WorldMap_FieldManager::instance && GlobalUtil::IsCreateLocalPlayer(); }));
  Wait(2);
  EXPECT_TRUE(Shortcuts().menuHideButton->isHide);
  EXPECT_GT(Shortcuts().Object().Find("Frame")->LocalPosition().y, 300);
  EXPECT_TRUE(IsOn("btn_SpecialMapLeave"));
  EXPECT_FALSE(IsOn("btn_dailybook"));
  // The play below taps the shortcuts' menu, so they have to be back on the screen.
  Shortcuts().menuHideButton->ShowMenu();
  play(EXIT_POPUP_TYPE::NONE); // asks whether to leave the mine instead
}

TEST_F(Menus, ATableBringsTheButtonOfTheRegionalEvent) {
  constexpr std::string_view button = "UI_Shortcut_MMO/Frame/btn_VnEvent";
  EXPECT_FALSE(IsShown(button));
  // The table row has to be changed first. ShowVietnamEvent then finds the event switched on and
  // shows the button.
  ChangeableRow(ClientCommand(50)).listParams[0] = 1;
  Shortcuts().ShowVietnamEvent(true);
  Tap(button);
  EXPECT_TRUE(InTime([] { return IsShown("UI_PopupEvent"); }));
}

TEST_F(Menus, EveryActionThatStaysInTheSceneGivesTheHudBack) {
  log.clear();
  for (const auto& [name, value] : EnumTableOf<eEventDelegate>().Entries()) {
    // This action leaves the scene, so there would be no HUD to come back to.
    if (eEventDelegate(value) == CHARACTER_CHANGE) continue;
    SCOPED_TRACE(name);
    OpenMenu();
    // Closes the menu and then carries out the action, as a tap on its slot would. This also
    // reaches actions whose slot isn't shown.
    Menu().ClosePanel(eEventDelegate(value));
    Wait(0.4);
    CloseUIAll();
    Wait(0.1);
    ASSERT_FALSE(Hub().IsMainCategoryOpen);
    ASSERT_FALSE(Menu().IsUIMainCategory);
  }
  // The log has been collecting since before the loop, so this covers the requests of all the
  // actions at once.
  EXPECT_FALSE(Logged("No Match Protocol"));
}

TEST_F(Menus, AGroupWithManyEntriesStaysOnTheScreen) {
  const Ref<ShortcutSlot> slot = Menu().FindSlot(EQUIPMENT);
  // Three copies make the group longer than usual. The layout must still fit on the screen once it
  // is unfolded.
  for (int i = 0; i < 3; ++i)
    ASSERT_TRUE(Menu().AddSlot(slot->Object().Copy(), 0, 0, 100, slot->GetWidth_BoxCollider()));
  OpenMenu();
  Tap("Top_100/btn_icon");
  Wait(0.5);
  EXPECT_THAT(LookProblems("UI_MainCategory"), testing::IsEmpty());
}

TEST_F(Menus, ALevelReachedWhileItIsOpenTakesTheLockAway) {
  for (const int level : {4, 5}) {
    UserInfo::instance().SetLevel(level);
    // The menu is opened only at level 4. At level 5 it is still open, so the lock has to go
    // without a new opening.
    level == 4 ? OpenMenu() : Frame(2);
    EXPECT_EQ(IsShown("Top_700/spt_lvlock"), level == 4);
  }
}

TEST_F(Menus, NobodyIsCalledToWhatHisLevelKeepsClosed) {
  // The news is there in both passes; only the level changes. At 4 the action is still closed and
  // must show no dot, at 60 it must.
  ThisHero().Of<UnseenGains>().classStep = true;
  for (const int level : {4, 60}) {
    UserInfo::instance().SetLevel(level);
    RefreshRedDot(NoticeType::UPGRADE_CLASS);
    EXPECT_EQ(Menu().FindSlot(UPGRADE_CLASS)->GetActiveStateDirtyMark(), level == 60);
  }
}

TEST_F(Menus, RedDotsFollowTheirNews) {
  NoticeManager& notices = *NoticeManager::instance;
  notices.ResetNewNotice(NoticeType::NONE);
  // Only news of skills is kept, so that the dots below can't come from something the account
  // already had at the start.
  std::erase_if(notices.listNewNotice,
                [](const NewNotice& notice) { return notice.type != NoticeType::SKILL; });
  notices.RefreshNotice(NoticeType::NONE);
  // The order matters: the first pass lights the dots, and in the second the open skill window has
  // to put the same four out again.
  for (const bool isWindowOpen : {false, true}) {
    UI_SkillManagement::instance->IsSkillManagement = isWindowOpen;
    HearOf("skill-point");
    for (const bool dot : {IsOn("btn_Skill/spt_dirty"), IsOn("btn_Extend/spt_dirty"), HasDot("Top_100"),
                           Menu().FindSlot(SKILL)->GetActiveStateDirtyMark()})
      EXPECT_NE(dot, isWindowOpen);
  }
  UI_SkillManagement::instance->IsSkillManagement = false;

  HearOf("mail");
  HearOf("mission");
  EXPECT_TRUE(HasDot("Top_401"));
  // This news is put into the list by hand, so the dots change only with the refresh that follows.
  notices.listNewNotice.push_back({NoticeType::POSTBOX});
  notices.RefreshNotice(NoticeType::NONE);
  EXPECT_TRUE(IsOn("btn_Post/spt_dirty"));
  EXPECT_TRUE(IsShown("MenuHideButton/spt_dirty"));
  EXPECT_TRUE(HasDot("Top_401")); // because the player hasn't claimed the reward yet
  EXPECT_EQ(Shortcuts().postNoticeCount, 1);

  notices.RefreshUpNotice(NoticeType::ITEM, true);
  EXPECT_TRUE(Shortcuts().GetUp_Equipment());
  // Opening the equipment counts as having seen the better item, which takes the mark away.
  Shortcuts().OnClickEquipment();
  EXPECT_FALSE(Shortcuts().GetUp_Equipment());
}

TEST_F(Menus, ShortcutsShowWhatTheServerAndTheBagSay) {
  const Ref<Label> fill = Shortcuts().Object().FindNamed("lbl_inven_size")->Get<Label>();
  // The values lie on both sides of the limits at 25 and 75. Above 100 the label goes back to
  // white.
  for (const auto& [percent, color] :
       {std::pair(24, "FFFFFF"), std::pair(25, "00FF00"), std::pair(74, "FFFF00"), std::pair(75, "FF0000"),
        std::pair(101, "FFFFFF")}) {
    Shortcuts().SetInvenSize(percent);
    EXPECT_EQ(CommonMethod::ColorToHex(fill->color), color) << percent;
  }

  Receive_EventButton survey(SM_EVENT_BUTTON_INFO);
  // The address names a local file instead of a web page. The button is shown, but a tap may only
  // log a message.
  survey.info = {2, true, "file:///etc/passwd"};
  Handle(survey);
  Tap("btn_Survey2");
  EXPECT_TRUE(Logged("Survey 2 has no web address"));
  // The shortcuts are set up anew as after a change of scene. The survey came from the server and
  // isn't sent again, so the button must be kept.
  Shortcuts().Enable_SceneChange();
  EXPECT_TRUE(IsShown("btn_Survey2"));
  ExpectGoodLooks("UI_Shortcut_MMO");

  HearOf("free-battle");
  EXPECT_TRUE(IsOn("btn_PvpNotice") && IsOn("btn_PvpNotice/spt_dirty"));
  // Too low a level takes away only the dot, not the button.
  UserInfo::instance().SetLevel(1);
  Shortcuts().Enable_SceneChange();
  EXPECT_TRUE(IsOn("btn_PvpNotice"));
  EXPECT_FALSE(IsOn("btn_PvpNotice/spt_dirty"));
  UserInfo::instance().SetLevel(50);
  // The shortcuts aren't set up anew this time. The dot has to follow the change of level alone.
  NotifyChanged(Change::Level);
  Frame(2);
  EXPECT_TRUE(IsOn("btn_PvpNotice/spt_dirty")) << "he has grown up to it while it is open";
}

using MenusInPlay = Menus;

TEST_F(MenusInPlay, EachKindOfSceneHasItsShortcutsAndASpecialBuffCountsOnThroughThem) {
  HearOf("special-buff");
  EXPECT_TRUE(TextAt("btn_ShopEvent/lbl_text").ends_with("00:02:00"));
  EXPECT_EQ(ShownButtons(), "Extend Armor Store Post Gacha Skill event Achievements GradeGuide dailybook ");
  // This scene has none of the listed shortcuts. The next one must bring them back, now with those
  // of the guild.
  TravelTo(3001, "BossRaid_Network");
  EXPECT_EQ(ShownButtons(), "");
  TravelTo(1100, "Level_GuildLobby_A(KW)");
  EXPECT_EQ(
      ShownButtons(),
      "Extend Armor Store Post Gacha Skill event SpecialMapLeave dailybook MyGuild GuildWar GuildRaid ");
  EXPECT_EQ(Menu().FindSlot(GUILDWAR)->GetStatus(), eStatusSlot::UNLOCK);
  EXPECT_TRUE(IsShown("btn_ShopEvent"));
  // The times have leading zeros and the same length, so comparing them as text puts the shorter
  // time first: 00:01:58 comes before 00:02:00.
  const std::string before = TextAt("btn_ShopEvent/lbl_text");
  Wait(1.5);
  EXPECT_LT(TextAt("btn_ShopEvent/lbl_text"), before);
  Town().OnClickGoToLobby();
  ASSERT_TRUE(InTime([] { return ActiveScene() == "Lobby"; }));
  Wait(0.5);
  EXPECT_EQ(ShownButtons(), "Skill Tutorial event dailybook "); // the last two buttons don't change
}

TEST_F(MenusInPlay, APartyMoveRefusesWhatWouldHoldTheHeroAndGivesTheHudBack) {
  // The hero counts as moving with his party for as long as this object lives, which is the whole
  // test.
  const PartyMove move;
  for (const auto action :
       {CHARACTER_CHANGE, GUILD_LOBBY, STORE, SKILL, QUESTBOOK, PASS_ADMISSION, EQUIPMENT}) {
    SCOPED_TRACE(NameOf(action));
    // Waits until the refusal of the previous action has faded, or it would be taken for that of
    // the next one.
    ASSERT_TRUE(InTime([] { return !FindText("IDS_Party_Msg_Deny"); }));
    OpenMenu();
    Menu().ClosePanel(action);
    Wait(0.5);
    // EQUIPMENT is the one action here that is allowed. It comes last because it leaves the bag
    // open, which the back key closes after the loop.
    EXPECT_EQ(FindText("IDS_Party_Msg_Deny").has_value(), action != EQUIPMENT);
    EXPECT_TRUE(IsShown("btn_Extend"));
  }
  Back(); // out of the bag
  Tap("btn_Store");
  Wait(0.3);
  EXPECT_TRUE(FindText("IDS_Party_Msg_Deny"));
}

TEST_F(MenusInPlay, ARefusedWayToTheGuildsHallGivesTheHudBack) {
  // Without a guild there would be no hall to go to, and neither request would be reached.
  Hero()->guildName = "Ours";
  // The first pass refuses the question about the guild, the second the journey itself. Either way
  // the menu has already closed and the HUD must return.
  for (const auto request : {"CM_GUILD_INFO", "CM_MAP_DUNGEON_PORTALWARP"}) {
    server.world.Misbehave({practice::Fault::Kind::denied, request});
    OpenMenu();
    Menu().ClosePanel(GUILD_LOBBY);
    Wait(0.5);
    EXPECT_TRUE(IsShown("btn_Extend")) << request;
  }
}

TEST_F(MenusInPlay, TheServersNewsRaiseTheLevel) {
  const int level = UserInfo::instance().GetLevel();
  const auto skillIcon = [] { return UI_Buttons::GetBtnObject(E_BUTTONS::SKILL1)->Get<Sprite>()->Name(); };
  const std::string icon = skillIcon();
  HearOf("level");
  // The world's hero, the old level kept by the panel and the account's level are compared one by
  // one, since the message has to update each of them.
  EXPECT_EQ(Client().player->Leader().Level(), level + 1);
  EXPECT_EQ(UI_UserInfo_mmo::instance->GetLevel_Old(), level);
  EXPECT_EQ(UserInfo::instance().GetLevel(), level + 1);
  Wait(10); // until the notice of a reward has disappeared
  EXPECT_EQ(skillIcon(), icon);
}

TEST_F(MenusInPlay, TheCameraBeginsWithTheWidestViewAndGoesRound) {
  const auto view = [] { return MainCameraManager::instance->GetMainCamera()->fieldOfView; };
  EXPECT_NEAR(view(), 80, 0.5);
  // The first tap leaves the widest view of 80, and the third returns to it.
  for (const float expected : {49.0f, 36.6f, 80.0f}) {
    Tap("UI_BtnCamera");
    Wait(2);
    EXPECT_NEAR(view(), expected, 0.5);
  }
  // One more tap picks 49, a value that differs from the one at the start. If the new scene reset
  // the camera, it would show 80.
  Tap("UI_BtnCamera");
  Wait(2);
  TravelTo(2001, "Level_Mmo01_A");
  EXPECT_NEAR(view(), 49, 0.5) << "the player's choice is kept";
}

} // namespace
