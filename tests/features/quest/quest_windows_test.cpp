/*
 * Plays the quest windows, the tracker, the journal, the growth guides and the episode banners as
 * a player would, against a practice server whose world the tests can change directly. The fixture
 * leaves the hero with one hunt under way, and tests then move the two sides in turn: experience,
 * finished quests, items or deeds are set on the server, and the client learns of them through a
 * request or a few frames. Because the sides are separate, a change on the server must be followed
 * by a wait before the client is read. Results are then checked in the client's managers, in the
 * texts on screen and in which windows are shown.
 */
#include "features/quest/quest_windows.h"
#include "core/settings/game_option.h"
#include "engine/widgets/tap_target.h"
#include "features/quest/guide_ways.h"
#include "features/quest/quest_guide_manager.h"
#include "features/quest/quest_tap.h"
#include "features/quest/windows/ui_boss_info.h"
#include "features/quest/windows/ui_grade_guide.h"
#include "features/quest/windows/ui_quest_alarm_over.h"
#include "features/quest/windows/ui_quest_category.h"
#include "features/quest/windows/ui_quest_info_scroll.h"
#include "features/quest/windows/ui_world_quest_alarm.h"
#include "features/quest/windows/ui_world_quest_info.h"
#include "features/quest/windows/ui_world_quest_manager.h"
#include "gear/bag/ui_char_management.h"
#include "gear/items/use_item.h"
#include "kit/field_game.h"
#include "kit/look.h"
#include "kit/window_game.h"
#include "player/account/user_info.h"
#include "practice/world/quests/quests.h"
#include "practice/world/trade.h"
#include "tables/rows/guide_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"
#include "ui/popups/questions.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/windows/ui_world_map.h"
#include "world/world_hooks.h"

namespace {

constexpr std::int32_t visit = 11001, slimes = 11002, slime = 20010001, elder = 9001, lastLesson = 11029,
                       fightsAlone = 11015;

// A newcomer of level 3 in the town, who has taken on the hunt for slimes.
class QuestWindows : public FieldGame {
 public:
  void SetUp() override {
    // This has to be set before the hero enters, since the wait below ends only once the client
    // knows the first quest.
    server.world.givesQuests = true;
    ASSERT_NO_FATAL_FAILURE(EnterTownAsNewcomer());
    ASSERT_TRUE(InTime([] { return TownGame::Hero() && Quest(visit); }));
    // The setting lives in a shared instance and one test turns it on, so it is put back for each
    // test. Left on, a countdown could act on an open window while a test is still reading it.
    GameOption::instance->isAutoQuestProcess = false;
    practice::Hero& hero = Newbie().player->Leader();
    // These quests are marked as finished on the server's hero only. The client still holds its
    // old list until the request below brings a new one.
    for (const std::int32_t done : {visit, lastLesson, fightsAlone}) practice::FinishQuests(hero, done);
    hero.totalExp = practice::ExpOfLevel(3);
    Guide().Request_QuestInfo(); // otherwise a lesson would cover everything
    ASSERT_TRUE(InTime([] { return Guide().IsCompleteQuest(lastLesson); }));
    Guide().Refresh_LocalPlayerLevel(3);
    // Taking on a quest is also a round trip, so the tests may rely on the hunt only after the
    // wait has seen it as proceeding.
    Guide().Request_QuestProgress(slimes, elder, true);
    ASSERT_TRUE(InTime([] { return Quest(slimes) && Quest(slimes)->Proceeding; }));
  }

  static QuestGuideManager& Guide() { return *QuestGuideManager::instance; }
  // Looks the quest up anew at each call. The result tests false while the client doesn't have the
  // quest, which is why the waits check it before they read a field.
  static QuestGuideManager::Quest Quest(std::int32_t id) { return Guide().GetCurrentQuestInfo(id); }
  static SupportManager& Hub() { return *SupportManager::instance; }
  // Dereferences the shared instance, so it may be used only while that window object exists. The
  // journal and the guide drop their instance on closing, and their tests fetch it after opening.
  static UI_WorldQuest_Info& Window() { return *UI_WorldQuest_Info::instance; }
  practice::WorldClient& Newbie() { return Client("Newbie"); }
  // Adds to what was counted before instead of setting a total. The deeds are entered on the
  // server, and the frames give the client time to take in the new number.
  void Count(int times) {
    practice::CountDeed(server.world, *Newbie().player, QuestTitleType::BATTLE, slime, times);
    Frame(3);
  }
};

TEST_F(QuestWindows, AHuntIsDrawnANewGradeUntilTheBestOrUntilTheMoneyEnds) {
  practice::Give(server.world, Newbie(), {practice::ItemAmount(WealthType::Crystal, 1000)});
  Frame(3);
  ShowQuest(Quest(slimes));
  ASSERT_TRUE(IsShown("QuestInfo/Frame"));
  EXPECT_TRUE(IsPageOpen()) << "a hero who walks by himself waits for it";
  EXPECT_EQ(TextAt("QuestInfo/Frame/Summary/lbl_title"), "Hunt: Slime 0/5");
  ExpectGoodLooks();

  // The first draw is refused on purpose. The draws below go through the same button, so they
  // could not succeed if a refusal left it disabled.
  server.world.Misbehave({practice::Fault::Kind::denied, "CM_QUEST_GRADE_CHANGE"});
  Tap("btn_grade");
  Wait(1);
  // Draws are random to the test, so it repeats them until the best grade comes. The limit of 60
  // keeps a run without luck from going on forever; the check of the grade below would then fail.
  for (int draws = 0; draws < 60 && Quest(slimes)->eRank != eQuestRank::GRADE_S; ++draws) {
    Tap("btn_grade"); // the refusal has enabled the button again
    Wait(2);
  }
  EXPECT_EQ(Quest(slimes)->eRank, eQuestRank::GRADE_S);
  EXPECT_FALSE(IsShown("btn_grade"));
  EXPECT_TRUE(IsShown("lbl_title_step_max"));

  Tap("spt_rank");
  ASSERT_TRUE(IsShown("QuestGrade_PopUp"));
  ExpectGoodLooks();
  // Each step back closes one layer: first the list of grades, then the quest window beneath it.
  // The check in between would catch a single step closing both.
  Back();
  EXPECT_FALSE(IsShown("QuestGrade_PopUp"));
  EXPECT_TRUE(Window().IsQuestInfo);
  Back();
  EXPECT_FALSE(Window().IsQuestInfo);
}

TEST_F(QuestWindows, AHuntSaysHowFarItGoesForTheNextBonus) {
  // The first number of each pair is added to the earlier ones, so the totals are 7, 8 and 14. At
  // 7 the goal is still 8; at exactly 8 that step is earned and the text moves on to 11; at 14 one
  // more is missing to 15.
  const std::pair<int, std::string> counts[] = {{7, "Step 1: hunt on to 8 to earn this too"},
                                                {1, "Step 2: hunt on to 11 to earn this too"},
                                                {6, "Step 3: hunt on to 15 to earn this too"}};
  for (const auto& [more, text] : counts) {
    Count(more);
    ShowQuest(Quest(slimes));
    EXPECT_EQ(TextAt("ListSlots_Ext/lbl_step"), text);
    Back();
  }
}

TEST_F(QuestWindows, TheQuestionAboutHuntingOnClosesOnceTheRewardIsFull) {
  constexpr std::string_view question = "UI_TitlePopup_TwoButton";
  // Five deeds fill the hunt's own goal of 0/5, which makes the tap bring up the question instead
  // of just leading the hero on.
  Count(5);
  UserInfo::instance().SetCurrentQuestID(-1);
  TapQuest(Quest(slimes));
  Frame(3);
  ASSERT_TRUE(IsShown(question));
  // This makes 14 in all, one short of the full reward at 15, so the question still has a point.
  // The single deed after it reaches 15 and must close it.
  Count(9);
  EXPECT_TRUE(IsShown(question));
  Count(1);
  EXPECT_FALSE(IsShown(question));
}

TEST_F(QuestWindows, TheTrackerShowsQuestsToHandInBeforeOthersOfTheirKind) {
  constexpr std::int32_t lesson = 30204, reachesLevelFive = 20014;
  Newbie().player->Leader().totalExp = practice::ExpOfLevel(5);
  Guide().Refresh_LocalPlayerLevel(5);
  // The lesson is taken first and the quest for reaching level 5 second. The hero already has that
  // level, so the later quest is complete at once and has to overtake the earlier one.
  for (const std::int32_t quest : {lesson, reachesLevelFive}) {
    Guide().Request_QuestProgress(quest, elder, true);
    ASSERT_TRUE(InTime([quest] { return Quest(quest) && Quest(quest)->Proceeding; }));
  }
  UI_WorldQuest_Manager::instance->ResetQuestAll(); // rows only change their places in the next scene
  Guide().Request_QuestInfo();
  Wait(1);
  const auto& shown = UI_WorldQuest_Manager::instance->listQuestInfo;
  // Places are compared as distances from the front of the list. If the finished quest were
  // missing, its place would be the end, which is never less than another place, so the comparison
  // would fail.
  const auto done = std::ranges::find(shown, Quest(reachesLevelFive));
  EXPECT_EQ(shown.front(), Quest(slimes)) << "the main quest stays first";
  EXPECT_LT(done - shown.begin(), std::ranges::find(shown, Quest(lesson)) - shown.begin());
  EXPECT_TRUE((*done)->Complete);
}

TEST_F(QuestWindows, ABegunQuestStaysInTheTrackerIfItAsksForAHigherLevelNow) {
  Newbie().player->Leader().totalExp = 0; // one level below that of the hunt
  // The level is lowered on both sides, on the server through experience and in the client's
  // manager here. The new list is then asked for, so that the tracker is filled under the lower
  // level.
  Guide().Refresh_LocalPlayerLevel(1);
  Guide().Request_QuestInfo();
  Wait(1);
  EXPECT_THAT(UI_WorldQuest_Manager::instance->listQuestInfo, testing::Contains(Quest(slimes)));
}

TEST_F(QuestWindows, UnderTheGradeBlessingAHuntBeginsAtABetterGrade) {
  constexpr std::int32_t boars = 11003, blessing = 54004003;
  practice::Hero& hero = Newbie().player->Leader();
  practice::FinishQuests(hero, slimes);
  hero.totalExp = practice::ExpOfLevel(5);
  practice::Give(server.world, Newbie(), {practice::ItemAmount(blessing)});
  Frame(3);
  // The blessing has to be at work before the quest is taken on, as the grade is read right after
  // the quest begins and no draw is made in this test.
  ASSERT_TRUE(UseItem(blessing));
  Wait(1);
  Guide().Request_QuestProgress(boars, elder, true);
  ASSERT_TRUE(InTime([] { return Quest(boars) && Quest(boars)->Proceeding; }));
  EXPECT_EQ(Quest(boars)->eRank, eQuestRank::GRADE_A);
  ShowQuest(Quest(boars));
  EXPECT_TRUE(IsShown("ItemUseCheckBox/spt_check"));
}

TEST_F(QuestWindows, TheCountdownHandsInButAnswersNoQuestion) {
  // Turned on only after the fixture has turned it off and the hunt has begun. The five deeds that
  // follow make the hunt ready to hand in.
  GameOption::instance->isAutoQuestProcess = true;
  Count(5);
  ShowQuest(Quest(slimes));
  Wait(8);
  EXPECT_TRUE(Window().IsQuestInfo) << "away from the elder there is nothing to hand in";
  Tap("btn_right/Btn_Image/img_dimmed");
  Frame();
  EXPECT_EQ(TextAt("UI_Tooltip"), "You have done it. Go to Mira to hand it in.");
  Window().Close();

  practice::SendRegionWarp(server.world, Newbie(), 2100, {81, 118});
  // Keeps hold of the hero of the old scene. Waiting until that one is gone proves that the warp
  // has really happened, so that what follows is not checked against the place he is leaving.
  const auto before = TownGame::Hero();
  ASSERT_TRUE(InTime([before] { return !before; }));
  ASSERT_TRUE(InTime([] { return UI_WorldQuest_Alarm::instance->IsTargetNPC(slimes); }));
  ShowQuest(Quest(slimes));
  ASSERT_TRUE(Window().IsQuestInfo);
  Window().OnClicked_PopUpGrade();
  // The expected result is that nothing happens, so there is no change to wait for. A fixed wait
  // is needed, and it must last longer than the countdown to prove anything.
  Wait(8);
  EXPECT_TRUE(Window().IsQuestInfo) << "not while its grades are compared";
  Back();
  Wait(1.5);
  UI_CharManagement::Open();
  ASSERT_TRUE(InTime([] { return !Hub().UI_STACK.empty(); }));
  Wait(8);
  EXPECT_FALSE(Guide().IsCompleteQuest(slimes)) << "nor while he is in another window";
  Back();
  // The callback writes to this local by reference. It stays false as long as nobody presses the
  // button, so it shows whether the end of the countdown has answered the popup lying open.
  bool isAnswered = false;
  CommonMethod::CreateEventOpenTitlePopup_OneBtn(
      {.title = "Question", .text = "Sure?", .yes = "Yes", .onYes = [&] { isAnswered = true; }});
  Wait(2);
  // Closing is asked for while the countdown runs, and the window must stay. The quest is then
  // handed in without a tap.
  Window().OnClickedClose();
  EXPECT_TRUE(Window().IsQuestInfo) << "not while it counts";
  EXPECT_TRUE(InTime([] { return Guide().IsCompleteQuest(slimes); }));
  EXPECT_FALSE(isAnswered);
}

TEST_F(QuestWindows, ATeleportDoesntOpenTheEventBoardOfTheHandIn) {
  constexpr std::int32_t toads = 11008, hunter = 9011;
  practice::Hero& hero = Newbie().player->Leader();
  practice::FinishQuests(hero, 11007);
  hero.totalExp = practice::ExpOfLevel(15);
  Guide().Refresh_LocalPlayerLevel(15);
  Guide().Request_QuestProgress(toads, hunter, true);
  ASSERT_TRUE(InTime([] { return Quest(toads) && Quest(toads)->Proceeding; }));
  ShowQuest(Quest(toads));
  Tap("QuestInfo/Frame/Buttons/btn_left");
  Wait(1);
  // Without this check the next one would also pass if the tap had done nothing at all.
  EXPECT_TRUE(IsAnythingOpen());
  EXPECT_FALSE(IsShown("UI_Common/UI_EventBoard"));
}

TEST_F(QuestWindows, AScrollsWindowFollowsItsCountAndGoesWithIt) {
  constexpr std::int32_t wolves = 12001;
  Newbie().player->Leader().totalExp = practice::ExpOfLevel(5);
  Guide().Refresh_LocalPlayerLevel(5);
  practice::Give(server.world, Newbie(), {practice::ItemAmount(55211124)});
  Frame(3);
  ASSERT_TRUE(UseItem(55211124));
  // Using the scroll is what brings the quest, so the window can be given its data only after the
  // client has it.
  ASSERT_TRUE(InTime([] { return Guide().IsContainQuest(wolves); }));
  UI_QuestInfo_Scroll& window = *UI_QuestInfo_Scroll::instance;
  window.SetScrollData(Quest(wolves));
  ExpectGoodLooks();
  practice::CountDeed(server.world, *Newbie().player, QuestTitleType::BATTLE, 20010003, 3);
  Frame(3);
  EXPECT_EQ(TextAt("QuestScrollInfo/Frame/Summary/lbl_title"), "Defeat wolves 3/20");
  ShowQuest(Quest(slimes)); // opening the quest again closes it
  EXPECT_FALSE(window.IsQuestInfo);
  window.SetScrollData(Quest(wolves));
  Tap("QuestScrollInfo/Frame/Buttons/btn_giveup");
  // Giving up asks for confirmation first. The quest is checked only after the window has gone,
  // because both follow from the server's answer.
  TapWhenShown("UI_TitlePopup_OneButton/Frame/SpriteFrame/ButtonOK");
  EXPECT_TRUE(InTime([&] { return !window.IsQuestInfo; }));
  EXPECT_FALSE(Guide().IsContainQuest(wolves));
}

TEST_F(QuestWindows, TheJournalOpensAtTheQuestToFollowAndClosesAlone) {
  UI_WorldMap& hud = *UI_WorldMap::instance;
  // The chat has to be seen first; otherwise its absence further down would say nothing about the
  // journal covering the screen.
  ASSERT_TRUE(InTime([] { return IsShown("Panel_Simple"); })) << "the chat";
  // Opens the journal twice, as a double tap would. A single step back at the end must still
  // remove it, so the second tap may not stack another one.
  for (int tap = 0; tap < 2; ++tap) hud.OpenQuestCategory({});
  Frame(3);
  const UI_QuestCategory& journal = *UI_QuestCategory::instance;
  EXPECT_TRUE(journal.IsQuestCategory_PopUp);
  EXPECT_EQ(TextAt("UI_QuestCategory/Depth_3/1/Top/lbl_title"), "Slimes at the Gate");
  EXPECT_EQ(TextAt("UI_QuestCategory/Depth_3/0/Bottom/complete/lbl_text"), "Complete")
      << "it follows the lists that come while it is open";
  ExpectGoodLooks();

  Tap("UI_QuestCategory/Depth_3/1");
  EXPECT_TRUE(Window().IsQuestInfo);
  Back();
  EXPECT_FALSE(Window().IsQuestInfo);
  // Leaves time for the chat to return, in case closing the quest window brought it back too
  // early.
  Wait(0.6);
  EXPECT_FALSE(IsShown("Panel_Simple")) << "the journal still fills the screen";
  UI_QuestCategory::instance->Set_SelectDepth0(20000);
  Frame(2);
  EXPECT_EQ(TextAt("Top/lbl_category"), "Side");
  Back();
  Frame(2);
  EXPECT_FALSE(UI_QuestCategory::instance);
}

TEST_F(QuestWindows, GuidesRefuseWhatIsClosedAndOpenOnce) {
  for (int tap = 0; tap < 2; ++tap) Open(Page::GrowthGuide);
  Frame(2);
  ExpectGoodLooks();
  UI_GradeGuideWindow& guide = *UI_GradeGuideWindow::instance;
  EXPECT_TRUE(FindShown("Tabs/Grid")->Child(0).Find("spt_on")->Active());
  guide.Set_TabInfoScrollView(1003); // its first row leads to crafting
  Frame(2);
  EXPECT_EQ(TextAt("GuideRow(Clone)/lbl_count"), "From level 10");
  const auto& rows = TableManager::instance->tableDataGradeGuide;
  // A way that is refused keeps the guide on screen, while one that is followed closes it, as the
  // region at the end of this test does.
  guide.Go(*rows.GetData(5)); // a trial that needs a higher level
  Frame(2);
  EXPECT_TRUE(IsShown("UI_GradeGuideCN(Clone)"));
  Back();
  Back();
  Frame(2);
  EXPECT_FALSE(UI_GradeGuideWindow::instance);
  EXPECT_FALSE(IsOpen(Page::GrowthGuide));

  // The region of row 2 may be entered three times a day.
  const struct {
    // The window shows three less the number played, but never below zero: 0 gives 3, 1 gives 2,
    // and 7 gives 0 rather than -4.
    std::uint16_t played;
    std::string_view text;
  } cases[] = {{0, "3 of 3 left"}, {1, "2 of 3 left"}, {7, "0 of 3 left"}};
  for (const auto& [played, text] : cases) {
    // The server's message is built by hand and handed straight to the window, so any count can be
    // tried without playing. Each round closes the window again, so that the next one starts from
    // its own message.
    Receive_FieldPlayInfo told(WorldMap_SM_Protocol::SM_PORTAL_FIELDPLAY_INFO);
    told.listInfo = {{3001, played}};
    UI_BossGuide::OpenGradeGuide(told);
    UI_GradeGuideWindow::instance->Set_TabInfoScrollView(1002);
    Frame(2);
    EXPECT_EQ(TextAt("GuideRow(Clone)/lbl_count"), text);
    Back();
    Frame(2);
  }

  UI_BossGuide::OpenGradeGuide(Receive_FieldPlayInfo(WorldMap_SM_Protocol::SM_PORTAL_FIELDPLAY_INFO));
  TableDataBossGuide toRegion;
  toRegion.page_type = static_cast<std::int32_t>(GoPageType::WORLDREGION);
  UI_GradeGuideWindow::instance->Go(toRegion); // the server knows no region 0
  Wait(1);
  EXPECT_TRUE(UI_GradeGuideWindow::instance);
  // The same row is used again with a region that exists, so the region alone makes the difference
  // between staying open and leaving.
  toRegion.baseMapObject_id = mineRegion;
  UI_GradeGuideWindow::instance->Go(toRegion);
  EXPECT_TRUE(InTime([] { return !UI_GradeGuideWindow::instance; })) << "both guides lead to regions";
}

TEST_F(QuestWindows, GuidesLeadWhereTheySay) {
  using enum GoPageType;
  constexpr std::pair<GoPageType, std::string_view> ways[] = {{INVEN, "Equipment"},
                                                              {SKILL, "Skills"},
                                                              {STORE, "Shop"},
                                                              {MARKET, "Market"},
                                                              {COLLECTIONBOOK, "Monster Book"},
                                                              {JOBUPGRADE, "New class"},
                                                              {NICKTITLE, "Titles"},
                                                              {MAKEITEM, "Crafting"}};
  for (const auto& [page, title] : ways) {
    GoTo(page);
    // The title is polled because a page may need several frames to appear. Closing everything
    // after each round keeps an old page from hiding the next.
    EXPECT_TRUE(InTime([&] { return TextAt("BackGroup/LB_PageName") == title; })) << title;
    if (page == MAKEITEM) EXPECT_THAT(TextAt("Detail/Name"), testing::HasSubstr("Sword"));
    CloseUIAll();
    Frame(3);
  }
}

TEST_F(QuestWindows, AHunterTellsOfTheRaidsOfEachDay) {
  constexpr int hunter = 9003;
  // The second round shows that closing leaves nothing behind that would keep the window from
  // opening or filling its rows again.
  for (int opened = 0; opened < 2; ++opened) {
    UI_BossInfo::Open(hunter);
    Frame(2);
    EXPECT_EQ(TextAt("BossInfo_Slot(Clone)/bg_time/lb_time"), "Open 12:00 ~ 13:00 (Server time)");
    ExpectGoodLooks();
    Tap("BossInfo/Frame/Group_Tab/Tab_7");
    EXPECT_TRUE(IsShown("BossInfo_Slot(Clone)"));
    Back();
    EXPECT_FALSE(IsShown("BossInfo/Frame"));
    EXPECT_FALSE(IsOpen(Page::BossInfo));
  }
}

TEST_F(QuestWindows, WhoHasFallenIsShownWaysToGrow) {
  // The guide is called up directly, without a death. The hero is of level 3, so the new class is
  // still locked until level 10 while equipment is open to him.
  ShowDeathGuide();
  Frame(2);
  ExpectGoodLooks();
  EXPECT_EQ(TextAt("btn_UpgradeClass/btn_unlock/lbl_unlockLevel"), "Lv.10");
  EXPECT_EQ(TextAt("Desc/lbl_Class"), "Opens at level 10");
  EXPECT_FALSE(IsShown("btn_Equip/btn_unlock"));
  Tap("DeadGuide(Clone)/Frame/ButtonSet/btn_Equip");
  Frame(2);
  EXPECT_TRUE(IsOpen(Page::Bag));
  EXPECT_FALSE(IsShown("DeadGuide(Clone)"));
}

TEST_F(QuestWindows, AnEpisodeShowsItsStepsAndTheBannerOfAHuntGoesByItself) {
  // One step of three is done here: step 0 has its check mark, step 1 is highlighted, and there is
  // no step 3 because counting starts at 0.
  UI_WorldMap::instance->OpenEpisode(2, 1, 3, Quest(slimes));
  Wait(1.9);
  EXPECT_TRUE(IsShown("Episode_Step/Frame/Border/Step/0/spt_check"));
  EXPECT_TRUE(IsShown("Step/0/Bridge/spt_next"));
  EXPECT_TRUE(IsShown("Step/1/FX_Select"));
  EXPECT_FALSE(IsShown("Step/3"));
  ExpectGoodLooks();
  Wait(3);
  EXPECT_FALSE(IsShown("Episode_Step"));
  UI_WorldMap::instance->CloseEpisode();
  // With three of three steps done, the banner goes on to its closing text instead of highlighting
  // a next step. No quest is passed along.
  UI_WorldMap::instance->OpenEpisode(4, 3, 3, {});
  Wait(3.5);
  EXPECT_EQ(TextAt("Episode_Step/Frame/Border_End/lbl_text"), "The Seal Breaks is complete");

  UI_QuestAlarm_Over::instance->Visible(true);
  Wait(1);
  EXPECT_TRUE(IsShown("QuestAlarmOver"));
  ExpectGoodLooks();
  // Nothing hides the banner in between. It is seen after 1 second and must be gone by itself
  // after 5.
  Wait(4);
  EXPECT_FALSE(IsShown("QuestAlarmOver"));
}

} // namespace
