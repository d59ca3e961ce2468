/*
 * Exercises the main menu, the shortcut bar and their red dots in a running town, and in the mine
 * for the menu and the hidden bar. Taps and direct calls start actions, packets given to Hear and
 * entries in the notice list raise news, and the tests read the result from the objects on screen.
 * The menu slides in and out, so the waits between steps are part of what is checked. All tests go
 * through the shared instances of the menu, shortcuts and support manager, which SetUp first
 * brings to rest.
 */
#include "core/common_method.h"
#include "core/global_util.h"
#include "engine/widgets/label.h"
#include "features/skills/ui_skill_management.h"
#include "hud/shortcuts/ui_shortcut_mmo.h"
#include "hud/shortcuts/ui_shortcut_mmo_hide_button.h"
#include "kit/look.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "protocol/content/events.h"
#include "protocol/content/free_battle.h"
#include "protocol/hero/hero.h"
#include "protocol/shop/shop_purchases.h"
#include "ui/hub/notice_manager.h"
#include "ui/hub/support_manager.h"
#include "ui/menu/shortcut_slot.h"
#include "ui/menu/ui_main_category.h"
#include "world/field/world_map_field_manager.h"

using enum eEventDelegate;
using enum WorldMap_SM_Protocol;

namespace {

class Menus : public TownGame {
 public:
  static UI_MainCategory& Menu() { return *UI_MainCategory::instance; }
  static UI_Shortcut_MMO& Shortcuts() { return *UI_Shortcut_MMO::instance; }
  static SupportManager& Hub() { return *SupportManager::instance; }
  // The path is relative to the bar's Frame. It tells whether the object itself is switched on,
  // which is a different question from whether it can be seen while the bar is hidden.
  static bool IsOn(const std::string& path) { return Shortcuts().Object().Find("Frame/" + path)->Active(); }
  static bool HasDot(const std::string& header) {
    return Menu().Object().FindNamed(header)->Get<ShortcutSlot>()->GetActiveStateDirtyMark();
  }
  static void OpenMenu() {
    Shortcuts().OnClickExtend();
    // The menu counts as open only after its slide, so the check must not come sooner.
    Wait(0.3);
    ASSERT_TRUE(Menu().IsUIMainCategory);
  }
  static void Click(eEventDelegate action) { Tap(Menu().FindSlot(action)->Object().Path() + "/btn_icon"); }
  static void Back() {
    Strike(Key::Escape);
    Wait(0.4);
  }
  // The town's own start opens windows and runs its first checks. These must be over and closed,
  // or they would cover the menu that the tests tap.
  void SetUp() override {
    TownGame::SetUp();
    ASSERT_TRUE(InTime([] { return !Hub().FirstInitCheck; }));
    Wait(1);
    Hub().CloseUIAll();
  }
};

TEST_F(Menus, AnActionFollowsTheSlidesAndTheBackKeyClosesTheMenuInEveryScene) {
  // Runs the same round in whichever scene is loaded; only the answer to the last Back differs and
  // is passed in.
  const auto play = [this](EXIT_POPUP_TYPE afterwards) {
    OpenMenu();
    EXPECT_TRUE(Hub().IsSupport());
    EXPECT_EQ(Menu().FindSlot(GUILDWAR)->GetStatus(), eStatusSlot::LOCK);
    Tap("Top_100/btn_icon");
    Wait(0.3);
    // The round is played twice, and an entry left from the first would satisfy the second.
    log.clear();
    Click(EQUIPMENT);
    // After 0.22 seconds the menu is still sliding and the action must not have run. After 0.37
    // seconds in all it must have.
    Wait(0.22);
    EXPECT_FALSE(Logged("MainCategory : EQUIPMENT"));
    Wait(0.15);
    EXPECT_TRUE(Logged("MainCategory : EQUIPMENT"));
    EXPECT_FALSE(Hub().IsSupport());

    OpenMenu();
    // The first Back only closes the menu and returns the shortcuts. The second finds nothing open
    // and gives the scene's own answer.
    Back();
    EXPECT_TRUE(IsShown("btn_Extend"));
    Back();
    EXPECT_EQ(TakeExitPopup(), afterwards);
  };
  play(EXIT_POPUP_TYPE::EXIT);

  // Hidden before the journey to show that the choice survives the change of scene, with the frame
  // still pushed up out of view.
  Shortcuts().menuHideButton->HideMenu();
  Shortcuts().OnClickMine();
  ASSERT_TRUE(InTime([] {
    return WorldMap_FieldManager::instance && GlobalUtil::IsCreateLocalPlayer() && !Hub().FirstInitCheck;
  }));
  Wait(2);
  EXPECT_TRUE(Shortcuts().menuHideButton->isHide);
  EXPECT_GT(Shortcuts().Object().Find("Frame")->LocalPosition().y, 300);
  EXPECT_TRUE(IsOn("btn_SpecialMapLeave"));
  EXPECT_FALSE(IsOn("btn_dailybook"));
  Shortcuts().menuHideButton->ShowMenu();
  play(EXIT_POPUP_TYPE::NONE); // it asks to leave the mine instead
}

TEST_F(Menus, EveryActionThatStaysInTheSceneGivesTheHudBack) {
  log.clear();
  for (int value = 2; value <= 35; ++value) {
    SCOPED_TRACE(value);
    OpenMenu();
    // The action is handed over directly, so it runs whether or not a slot for it can be tapped.
    Menu().ClosePanel(eEventDelegate{value});
    Wait(0.4);
    Hub().CloseUIAll();
    Wait(0.1);
    // Asserted, because a menu that stayed open would spoil every later value in the loop.
    ASSERT_FALSE(Hub().IsMainCategoryOpen);
    ASSERT_FALSE(Menu().IsUIMainCategory);
    EXPECT_FALSE(Hub().netCheck);
  }
  EXPECT_FALSE(Logged("No Match Protocol"));
}

TEST_F(Menus, RedDotsFollowTheirNews) {
  NoticeManager& notices = *NoticeManager::instance;
  notices.ResetNewNotice(NoticeType::NONE);
  // With all other news removed, the shared dots on the menu button and on the Top_100 header can
  // come only from the skill notice.
  std::erase_if(notices.listNewNotice,
                [](const NewNotice& notice) { return notice.type != NoticeType::SKILL; });
  notices.RefreshNotice(NoticeType::NONE, true, true);
  for (const bool isWindowOpen : {false, true}) {
    UI_SkillManagement::instance->IsSkillManagement = isWindowOpen;
    Hub().SetNoticeSkillPoint(true);
    // The four dots follow the news together: lit while the skill window is closed, dark while it
    // is open.
    for (const bool dot : {IsOn("btn_Skill/spt_dirty"), IsOn("btn_Extend/spt_dirty"), HasDot("Top_100"),
                           Menu().FindSlot(SKILL)->GetActiveStateDirtyMark()})
      EXPECT_NE(dot, isWindowOpen);
  }

  Receive_HeroNewPostExists mail(SM_HERO_NEW_POST_EXISTS);
  mail.bPostExists = true;
  Hear(mail);
  Receive_Shop_MissionPackage_Info_Change missions(SM_SHOP_MISSIONPACKAGE_INFO_CHANGE);
  missions.listMissions = {{7, 1}};
  Hear(missions);
  // Has to be read before the refresh below, after which this dot is expected to be out.
  EXPECT_TRUE(HasDot("Top_401"));
  notices.listNewNotice.push_back({NoticeType::POSTBOX});
  notices.RefreshNotice(NoticeType::NONE, true, true);
  EXPECT_TRUE(IsOn("btn_Post/spt_dirty"));
  EXPECT_TRUE(IsShown("MenuHideButton/spt_dirty"));
  EXPECT_FALSE(HasDot("Top_401"));
  EXPECT_EQ(Shortcuts().postNoticeCount, 1);

  notices.RefreshUpNotice(NoticeType::ITEM, true);
  EXPECT_TRUE(Shortcuts().GetUp_Equipment());
  Shortcuts().OnClickEquipment();
  EXPECT_FALSE(Shortcuts().GetUp_Equipment());
}

TEST_F(Menus, ShortcutsShowWhatTheServerAndTheBagSay) {
  const Ref<Label> fill = Shortcuts().Object().FindNamed("lbl_inven_size")->Get<Label>();
  // The pairs 24 and 25, and 74 and 75, sit on either side of a colour change. A value above 100
  // falls back to white.
  for (const auto& [percent, color] :
       {std::pair(24, "FFFFFF"), std::pair(25, "00FF00"), std::pair(74, "FFFF00"), std::pair(75, "FF0000"),
        std::pair(101, "FFFFFF")}) {
    Shortcuts().SetInvenSize(percent);
    EXPECT_EQ(CommonMethod::ColorToHex(fill->color), color) << percent;
  }

  Receive_EventButton survey(SM_EVENT_BUTTON_INFO);
  // A file address is not a web address, so the tap must end in a log entry. The 2 picks the
  // button tapped below.
  survey.info = {2, true, "file:///etc/passwd"};
  Hear(survey);
  Tap("btn_Survey2");
  EXPECT_TRUE(Logged("Survey 2 has no web address"));
  ExpectGoodLooks("UI_Shortcut_MMO");

  Receive_FreeBattle_EventTime brawl(SM_FREEBATTLE_EVENTTIME);
  brawl.isEventTime = true;
  Hear(brawl);
  EXPECT_TRUE(IsOn("btn_PvpNotice") && IsOn("btn_PvpNotice/spt_dirty"));
}

} // namespace
