/*
 * Checks the map on which stages are chosen, from the strip of themes to the window that starts a
 * stage. The tests write progress into the shared SingleDungeonData, load the scene and compare
 * what it shows, so the data must be complete before the scene is loaded. The result of a stage
 * just played travels in clearStageInfo, which the map presents and then empties. Taps and direct
 * calls lead on from there, and what would go to the server is read back from the sent requests.
 */
#include "engine/animation/tween.h"
#include "engine/scene/scene.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "kit/class_ids.h"
#include "kit/errors.h"
#include "kit/look.h"
#include "kit/online_game.h"
#include "kit/window_game.h"
#include "net/ask_once.h"
#include "player/account/account_record.h"
#include "player/account/user_info.h"
#include "player/items/base_items.h"
#include "player/items/game_item.h"
#include "protocol/content/sealed_memories.h"
#include "protocol/content/single_play.h"
#include "protocol/content/story.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/map/map_pieces.h"
#include "stage/map/sc_stage_ui_mgr.h"
#include "stage/map/stage_scroll.h"
#include "stage/map/stage_scroll_item.h"
#include "stage/map/ui_stage_ready.h"
#include "stage/map/ui_theme_reward.h"
#include "stage/run/single_dungeon_data.h"
#include "tables/local_text.h"
#include "tables/rows/skill_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/support_manager.h"
#include "ui/popups/stage_popups.h"
#include "ui/widgets/ui_utility.h"

namespace {

using enum WorldMap_CM_Protocol;

class StageMap : public WithWindows<OnlineGame> {
 public:
  StageMap() {
    Connect();
    UserInfo::instance().Account().LeaderCharater = warrior;
    hero = CharacterStatus(warrior);
    hero.Level = 1;
    UserInfo::instance().SetDungeonPlayCount(SingleDungeonType::STORY, 5, 0);
    data.listMyStatusData = {CharacterStatus(warrior), CharacterStatus(archer)};
    // The name of the loop variable hides the member, so these are the two entries of the list and
    // not the account's own status.
    for (CharacterStatus& hero : data.listMyStatusData) hero.Level = 1;
    data.contentType = SingleDungeonType::STORY;
  }
  // The account lives in a singleton, so without this the leader, items and play counts would
  // reach the next test.
  ~StageMap() override { UserInfo::instance().ForgetAccount(); }

  // Opens the map. The first stages of the story are cleared with these grades, and the next one is open.
  void Open(const std::vector<int>& grades, std::int32_t justCleared = 0) {
    // Turns a running number into a stage ID, with 3 stages to a theme and 4 themes to a
    // difficulty. Place 0 gives 101, place 5 gives 203, place 11 gives 403, and place 12 starts
    // the next difficulty with 10101.
    const auto idAt = [](int place) {
      return place / 12 * 10000 + (place % 12 / 3 + 1) * 100 + place % 3 + 1;
    };
    data.Stage.clear();
    for (int place = 0; const int grade : grades) {
      StageInfo& stage = data.Stage.emplace_back();
      stage.ID = idAt(place++);
      stage.ClearGrade = grade;
      stage.IsClear = true;
      // Only the stage just cleared gets a result. The default of 0 matches no ID, and
      // clearStageInfo then keeps whatever the test has put there.
      if (stage.ID != justCleared) continue;
      data.clearStageInfo = stage;
      data.clearStageInfo->ClearGrade = 3; // better than the last time
    }
    // The place after the last cleared one. With five grades this is place 5, stage 203.
    data.PlayStage = idAt(static_cast<int>(grades.size()));
    LoadScene("StageSelectTemp4");
    Wait(0.8);
  }

  // Call after `Open`. All easy stages of the tale are won, with `last` as the most recent one.
  void ComeFromTheTale(std::int32_t last) {
    // These come on top of the story's stages, which is why Open must run first: it empties the
    // list. The scene is loaded again but not waited for, so the caller has to do that.
    for (const std::int32_t stage : {1101, 1102, 1103, 1201, 1202, 1203})
      data.Stage.emplace_back(stage, 0, 3, 0, true);
    data.Stage.emplace_back(1301, 0, 0, 0, false);
    data.clearStageInfo = StageInfo(last, 0, 3, 60, true);
    LoadScene("StageSelectTemp4");
  }

  // Looked up on each call, since loading the scene replaces the map.
  static scStageUIMgr& Map() { return *FindInScene<scStageUIMgr>(); }
  static std::string Theme() { return TextAt("Panel/Name/Label"); }
  static std::vector<Ref<StageScrollItem>> Rows() { return FindAllInScene<StageScrollItem>(); }
  // Themes count from 1 and rows from 0.
  static void Choose(int theme) { Rows().at(theme - 1)->OnClick(); }

  SingleDungeonData& data = SingleDungeonData::instance();
  // Refers to the account's own record and is bound before the constructor's body runs. Levels and
  // skills that a test sets here are therefore what the map reads.
  CharacterStatus& hero = UserInfo::instance().GetCurrentCharacterStatus();
};

// Five cleared stages put the story at 203, so the second theme opens with 3 + 2 = 5 of 9 stars
// and the beacon on its third stage.
TEST_F(StageMap, ShowsProgressAndChangesToOpenThemesOnly) {
  Open({3, 2, 1, 3, 2});
  EXPECT_EQ(Theme(), Text("IDS_Stage_Theme_2"));
  EXPECT_EQ(TextAt("lbl_StarCount"), "5/9");
  EXPECT_FLOAT_EQ(FindObject("spt_Gage_Move")->Get<Sprite>()->Fill(), 4 / 9.0f);
  EXPECT_TRUE(IsShown("StageIcon3/Container/Beacon"));
  EXPECT_TRUE(IsShown("Route2/Arrow"));
  EXPECT_FALSE(IsShown("Route1/Arrow"));
  EXPECT_FALSE(Map().DifficultyCheck);

  // The third theme is still closed, so this does nothing. The change to the first begins, and the
  // tap on the second falls into it and is dropped. The name changes only later in the transition.
  Choose(3);
  Choose(1);
  Choose(2); // while the field is changing
  Wait(0.25);
  EXPECT_EQ(Theme(), Text("IDS_Stage_Theme_2"));
  Wait(0.5);
  EXPECT_EQ(Theme(), Text("IDS_Stage_Theme_1"));
  EXPECT_FALSE(IsShown("Beacon"));
  ExpectGoodLooks();
}

// Three states of the bonus stage 104: without an entry it is locked, with a cleared one it has
// been taken, and with an open one its window appears. A null refusal stands for the case that
// succeeds.
TEST_F(StageMap, ABonusStageOpensWithAllStarsAndOnceADay) {
  const std::tuple<std::vector<StageInfo>, const char*, const char*> cases[] = {
      {{}, "Locked", "IDS_Stage_Bonus_Locked"},
      {{StageInfo(104, 0, 3, 0, true)}, "Forbidden", "IDS_Stage_Bonus_Taken"},
      {{StageInfo(104, 0, 0, 0, false)}, "Normal", nullptr}};
  for (const auto& [bonus, look, refusal] : cases) {
    Open({3, 3}, 0);
    // Open has emptied the list and loaded the scene already, so the bonus is added afterwards and
    // the scene loaded a second time.
    data.Stage.insert(data.Stage.end(), bonus.begin(), bonus.end());
    LoadScene("StageSelectTemp4");
    Wait(0.8);
    EXPECT_TRUE(IsShown(fmt::format("Bonus1/{}", look)));
    EXPECT_FALSE(IsShown("Bonus2"));
    Tap("Bonus1");
    Frame(3);
    EXPECT_EQ(IsShown("UI_StageReady"), !refusal);
    const auto says = [refusal](const Ref<Label>& label) {
      return label->Object().Shown() && label->Text() == Text(refusal);
    };
    // The test for null has to come first, as the lambda looks up the text of the refusal.
    if (refusal) EXPECT_TRUE(std::ranges::any_of(FindAllInScene<Label>(), says));
  }
  EXPECT_EQ(TextAt("lbl_StageName"), Text("IDS_Stage_Bonus"));
}

TEST_F(StageMap, RowsKeepOneGapWhereverTheStripIsDragged) {
  Open(std::vector(10, 1));
  // The row is given a name of its own so that the drag can begin on it; it stays in view at each
  // position.
  Rows()[2]->Object().name = "AlwaysInView";
  for (const auto& [drag, theme, top] :
       {std::tuple(120.0f, 1, 330.0), {120.0f, 3, 175.0}, {-120.0f, 2, 133.95}, {-120.0f, 4, 193.95}}) {
    Press("AlwaysInView/ScrollMainItem");
    Move({0, drag});
    Release();
    Wait(0.4);
    Choose(theme);
    Wait(0.6);
    const auto rows = Rows();
    EXPECT_NEAR(rows[0]->Top(), top, 0.1) << theme; // where the strip stops
    // The chosen row takes 95 more than the others, which widens the gap below it. With theme 2
    // chosen that is the gap between rows[1] and rows[2], hence row == theme. Theme 4 has no row
    // below, so its gaps are all 101.05.
    for (int row = 1; row < 4; ++row)
      EXPECT_NEAR(rows[row - 1]->Top() - rows[row]->Top(), row == theme ? 196.05 : 101.05, 0.1) << theme;
  }
}

// Stage 103 was cleared again with a better grade and completes the first theme. The order is
// fixed: mark on the stage, mark on the theme, change to the second theme, opening of 201. The
// result is emptied at the end, so the map must not return to the first theme afterwards.
TEST_F(StageMap, ReturnFromAThemesLastStageOpensTheNextTheme) {
  Open({3, 3, 2}, 103);
  EXPECT_TRUE(Within(6, [] { return IsShown("StageIcon3/Container/StageClear"); }));
  EXPECT_TRUE(Within(6, [] { return IsShown("ScrollMainItem/ThemeClear"); }));
  EXPECT_TRUE(data.clearStageInfo);
  EXPECT_TRUE(Within(6, [] { return IsShown("StageIcon1/Container/StageOpen"); }));
  EXPECT_EQ(Theme(), Text("IDS_Stage_Theme_2"));
  EXPECT_TRUE(Within(6, [this] { return !data.clearStageInfo; }));
  EXPECT_EQ(Map().GetStageInfo(103).clearGrade, 3);
  EXPECT_EQ(Theme(), Text("IDS_Stage_Theme_2"));
  EXPECT_TRUE(Rows()[0]->newinfo.isClear);
  EXPECT_TRUE(IsShown("StageIcon1/Container/Beacon"));
  Tap("StageIcon2");
  EXPECT_FALSE(IsShown("UI_StageReady"));
  Tap("StageIcon1");
  EXPECT_EQ(TextAt("lbl_StageName"), Text("IDS_Stage_201"));
}

// The story is at 202, but the result is for 102, so the map stays on the first theme. The new
// grade of 3 makes that theme 9 of 9, and its reward falls due.
TEST_F(StageMap, ReturnFromAnOldStageStaysOnItsTheme) {
  Open({3, 1, 3, 1}, 102);
  Wait(3);
  EXPECT_TRUE(IsShown("btn_EpisodeClearRewardBox/Due"));
  EXPECT_FALSE(data.clearStageInfo);
  EXPECT_EQ(Theme(), Text("IDS_Stage_Theme_1"));
  Tap("StageIcon2");
  EXPECT_EQ(UI_StageReady::instance->stageID, 102);
}

// The server sends the changes before the map is shown again.
TEST_F(StageMap, WhatTheLastResultHasBroughtIsShownFirst) {
  // The result is set before the news is processed, so that the map can still tell the old state
  // from the new one. Stage IDs simply count up from 101, which holds for the three stages of the
  // first theme.
  const auto comeBack = [this](std::int32_t stage, std::uint32_t open, std::vector<int> grades) {
    data.clearStageInfo = StageInfo(stage, 0, 3, 60, true);
    Receive_Basic_Info_Grow news(WorldMap_SM_Protocol::SM_BASIC_INFO_GROW);
    news.sInfo.nUsableLastStage = open;
    for (std::uint32_t id = 101; const int grade : grades)
      news.listStage.push_back({id++, static_cast<std::uint8_t>(grade)});
    data.InitStoryInfo(news);
    LoadScene("StageSelectTemp4");
    Wait(0.8);
  };
  const auto lightsUp = [](const char* star) {
    // The star must be dark first and light up later; one that is lit from the start fails.
    return !IsShown(star) && Within(6, [star] { return IsShown(star); });
  };
  Open({1});
  comeBack(101, 102, {3, 0});
  EXPECT_TRUE(lightsUp("StageIcon1/Container/Star3/Star"));
  comeBack(102, 103, {3, 3, 0});
  EXPECT_TRUE(IsShown("StageIcon1/Container/Star3/Star"));
  // The next stage stays locked while the result is being presented, although the server has
  // opened it already. Once the result is gone, a tap opens its window.
  EXPECT_TRUE(Map().GetStageInfo(103).isLock);
  EXPECT_TRUE(lightsUp("StageIcon2/Container/Star1/Star"));
  EXPECT_TRUE(Within(6, [this] { return !data.clearStageInfo; }));
  EXPECT_EQ(TextAt("lbl_StarCount"), "6/9");
  Tap("StageIcon3");
  EXPECT_TRUE(IsShown("UI_StageReady"));
}

// Twelve stages complete the easy difficulty, so the map opens on Hard with no stars. Back on
// Easy, the last theme shows 2 + 2 + 3 = 7, because the result has raised 403 from 2 to 3.
TEST_F(StageMap, TheStorysEndOpensHardAndNoMore) {
  Open(std::vector(12, 2), 403);
  EXPECT_EQ(Map().curDifficulty, Difficulty::HARD);
  EXPECT_EQ(TextAt("lbl_StarCount"), "0/9");
  Tap("Difficulties/Main");
  Wait(0.2);
  EXPECT_FALSE(FindObject("btn_VeryHardDifficulty")->Get<Button>()->Enabled());
  Tap("btn_EasyDifficulty");
  Wait(0.7);
  Choose(4);
  Wait(0.7);
  EXPECT_EQ(TextAt("lbl_StarCount"), "7/9"); // including the star of the last stage
  EXPECT_FALSE(Map().DifficultyCheck);

  Tap("TabClass");
  Wait(0.6);
  EXPECT_EQ(Theme(), Text("IDS_Seal_Theme_1100"));
  // Kept in a variable because tale is an iterator into it. The same row is read again after the
  // change of difficulty and must then stand for another stage.
  const auto rows = Rows();
  const auto tale = std::ranges::find_if(rows, [](const auto& row) { return row->Object().Shown(); });
  const std::int32_t easy = (*tale)->newinfo.stageID;
  Map().OnClickDifficultyHard();
  Wait(0.7);
  EXPECT_NE((*tale)->newinfo.stageID, easy);
  Tap("TabStory");
  Wait(0.6);
  EXPECT_EQ(Rows()[0]->newinfo.stageID, 10100);
}

// With 25 stages cleared the story is at 20102, yet the result for 401 takes the map back to the
// fourth easy theme with 3 + 1 + 1 = 5 stars. Hard has that theme open too. Very Hard has not, so
// the map falls back to the first.
TEST_F(StageMap, AnEasyStageWonAgainIsShownThoughTheStoryIsFarBeyond) {
  Open(std::vector(25, 1), 401);
  Wait(3);
  EXPECT_EQ(Theme(), Text("IDS_Stage_Theme_4"));
  EXPECT_EQ(TextAt("lbl_StarCount"), "5/9");
  Map().OnClickDifficultyHard();
  Wait(0.7);
  EXPECT_EQ(Theme(), Text("IDS_Stage_Theme_4"));
  Map().OnClickDifficultyVeryHard();
  Wait(1.4);
  EXPECT_EQ(Theme(), Text("IDS_Stage_Theme_1")); // the other themes are still closed
}

// With the result for 1203 the easy part of the tale is complete, and the map moves on to 1301 on
// Hard. The story is still on Easy, so changing the tab later must show its own theme and its own
// 3 + 3 = 6 stars.
TEST_F(StageMap, TheTaleGoesOnAtTheNextDifficulty) {
  Open({3, 3});
  ComeFromTheTale(1203);
  Wait(0.8);
  EXPECT_EQ(Map().curDifficulty, Difficulty::HARD);
  EXPECT_EQ(Theme(), Text("IDS_Seal_Chapter_3"));
  EXPECT_TRUE(IsShown("StageIcon1/Container/Beacon"));

  Tap("Difficulties/Main");
  Wait(0.2);
  Tap("btn_EasyDifficulty");
  Wait(0.7);
  EXPECT_EQ(TextAt("lbl_StarCount"), "9/9");
  Tap("TabStory");
  Wait(0.7);
  EXPECT_EQ(Theme(), Text("IDS_Stage_Theme_1"));
  EXPECT_EQ(TextAt("lbl_StarCount"), "6/9");
}

TEST_F(StageMap, TheTaleStaysOnItsChapterHoweverFarTheStoryIs) {
  Open(std::vector<int>(12, 3)); // the story continues at its first theme, on Hard
  ComeFromTheTale(1202);
  Wait(2);
  EXPECT_EQ(Theme(), Text("IDS_Seal_Chapter_2"));
}

// The story is on Hard, while the tale has just its first stage open. Changing to its tab has to
// change the difficulty as well, or the stage to play would not be visible.
TEST_F(StageMap, ATaleThatIsBehindTheStoryOpensOnItsOwnDifficulty) {
  Open(std::vector<int>(12, 3));
  UserInfo::instance().SetLevel(15); // high enough to open the tale
  data.Stage.emplace_back(1101, 0, 0, 0, false);
  LoadScene("StageSelectTemp4");
  Wait(0.8);
  EXPECT_EQ(Map().curDifficulty, Difficulty::HARD);
  Tap("TabClass");
  Wait(1.4);
  EXPECT_EQ(Map().curDifficulty, Difficulty::EASY);
  EXPECT_TRUE(IsShown("StageIcon1/Container/Beacon"));
}

// Both calls fall into the same frame. The later stage wins, and a single step back has to leave
// the stack empty; a second window would leave an entry behind.
TEST_F(StageMap, TwoFingersOnTwoStagesOpenOneWindow) {
  Open({3, 3});
  for (const int stage : {101, 102}) Map().SelectStage(stage, 3);
  Frame();
  EXPECT_EQ(UI_StageReady::instance->stageID, 102);
  Back();
  EXPECT_FALSE(IsShown("UI_StageReady"));
  EXPECT_TRUE(SupportManager::instance->UI_STACK.empty());
}

TEST_F(StageMap, AStageThatAnotherHeroHasClearedInHisTaleIsForgotten) {
  constexpr std::int32_t ofArchers = 3101;
  // Set before Open, which leaves it alone without a justCleared stage. The leader is a warrior,
  // so the map ignores the result and shows the story at 103.
  data.clearStageInfo = StageInfo(ofArchers, 0, 3, 60, true);
  Open({3, 3});
  EXPECT_EQ(Theme(), Text("IDS_Stage_Theme_1"));
  EXPECT_TRUE(IsShown("StageIcon3/Container/Beacon"));
}

TEST_F(StageMap, NumbersOutsideTheStripAndThemesWithoutStagesAreSurvived) {
  Open({});
  // There are four themes, so a number far beyond the strip ends at the fourth.
  FindInScene<StageScroll>()->ScrollItemClicked(101, 101);
  Wait(0.6);
  EXPECT_EQ(Theme(), Text("IDS_Stage_Theme_4"));
  // Has to be announced before the call that reports it. The theme without stages then shows 0 of
  // 0 stars.
  ExpectError("Not Found Theme Stage Index => STORY9");
  Map().SelectTheme(9, E_ScenarioType::MAIN_SCENARIO);
  Wait(0.6);
  EXPECT_EQ(TextAt("lbl_StarCount"), "0/0");
}

TEST_F(StageMap, AStageToPlayThatTheTablesLackLeavesAMap) {
  // Written directly and without Open, which would replace it with a valid stage.
  data.PlayStage = 99'999;
  LoadScene("StageSelectTemp4");
  Wait(0.8);
  EXPECT_EQ(Theme(), Text("IDS_Stage_Theme_1"));
}

TEST_F(StageMap, ZoomedOutTheFieldTakesATapOnlyToZoomIn) {
  Open({});
  for (const auto& [tapped, scale] : {std::pair("ButtonZoom", 0.85f), {"Blocker", 1.0f}}) {
    Tap(tapped);
    Wait(0.4);
    EXPECT_FLOAT_EQ(FindObject("StageIcon1")->Parent()->LocalScale().x, scale);
  }
  EXPECT_FALSE(IsShown("UI_StageReady"));
}

// The first theme has all 9 stars, the second 8, and the story is at 301. The mark on the strip
// points to the reward above. The box is tapped on both themes, and the request must name theme
// 100, the one that is due.
TEST_F(StageMap, AThemeWithAllStarsGivesItsReward) {
  Open({3, 3, 3, 3, 3, 2});
  EXPECT_TRUE(IsShown("GiftAbove")) << "the strip opens on the third theme";
  Tap("GiftAbove");
  Wait(0.6);
  EXPECT_FALSE(IsShown("GiftAbove")) << "the tap leads to the reward";
  for (const int theme : {2, 1}) {
    Choose(theme);
    Wait(0.6);
    EXPECT_EQ(IsShown("Due"), theme == 1);
    Tap("btn_EpisodeClearRewardBox");
  }
  EXPECT_EQ(Sent<Request_Game_Theme_reward_Grow>(CM_GAME_THEME_REWARD_GROW).nThemeID, 100u);

  // The reward is noted here already, and the reply names the same theme. The list must still hold
  // one entry at the end.
  Map().AddThemeReward();
  const auto reply =
      std::make_shared<Receive_Game_Theme_reward_Grow>(WorldMap_SM_Protocol::SM_GAME_THEME_REWARD_GROW);
  constexpr std::uint32_t ticket = 56001001;
  reply->sInfo.nThemeID = 100;
  reply->listCost = {{ticket, 3}};
  {
    const AskAnswer answer(*reply);
  }
  EXPECT_EQ(GameItem::instance->GetItemAmount_UniqueID(ticket), 3);
  EXPECT_TRUE(IsShown("Claimed"));
  EXPECT_FALSE(IsShown("Due"));
  Frame();
  EXPECT_FALSE(IsShown("GiftAbove"));
  EXPECT_EQ(data.ThemeReward.size(), 1u);
}

// The map opens on the next difficulty once the last stage of one is won.
TEST_F(StageMap, MarksLeadToARewardOfAnotherDifficulty) {
  data.ThemeReward = {{.ID = 100, .Value = 1}, {.ID = 200, .Value = 1}, {.ID = 300, .Value = 1}};
  Open(std::vector(12, 3));
  EXPECT_EQ(TextAt("Difficulties/Main/Label"), Text("IDS_DifficultNanedo"));
  EXPECT_TRUE(IsShown("Main/Gift"));
  Tap("Difficulties/Main");
  Wait(0.2);
  EXPECT_TRUE(IsShown("btn_EasyDifficulty/Gift"));
  EXPECT_FALSE(IsShown("btn_HardDifficulty/Gift"));
  ExpectGoodLooks();
  Tap("btn_EasyDifficulty");
  Wait(0.8);
  EXPECT_FALSE(IsShown("Main/Gift")) << "the strip marks the theme now";

  data.ThemeReward.push_back({.ID = 400, .Value = 1});
  Map().OnClickDifficultyHard();
  Wait(0.8);
  EXPECT_FALSE(IsShown("Main/Gift"));
}

TEST_F(StageMap, TheBoxOfAMemorySaysItsOwnReward) {
  Open({3});
  for (const auto& [scenario, reward] : {std::pair(E_ScenarioType::MAIN_SCENARIO, "IDS_Seal_ThemeReward_1"),
                                         {E_ScenarioType::SUB_SCENARIO, "IDS_Seal_ThemeReward_Memory"}}) {
    Map().curScenarioType = scenario;
    Map().SelectTheme(1, scenario);
    Wait(0.6);
    Tap("btn_EpisodeClearRewardBox");
    Frame(2);
    EXPECT_EQ(TextAt("UI_Tooltip"), Text(reward));
  }
}

// The 5/5 on the button comes from the play count set by the fixture. Starting without a partner
// is refused with a hint. The first tap on DecisionButton comes before a hero is picked, the
// second after; the choice then survives a new visit to the map and goes out with the request.
TEST_F(StageMap, AStoryStageStartsOnceAPartnerIsChosen) {
  Open({});
  Tap("StageIcon1");
  EXPECT_EQ(TextAt("StartButton/Label"), Text("IDS_Story_Term_Start") + " (5/5)");
  Tap("spt_IconFrame_01");
  EXPECT_TRUE(TextAt("lbl_Mon_Info").starts_with("Lv.5 "));
  Tap("Monster_Info/Back");
  ExpectGoodLooks("UI_StageReady");
  Tap("StartButton");
  Frame(2);
  EXPECT_EQ(TextAt("UI_Tooltip"), Text("IDS_Dungeon_SubChar"));
  EXPECT_FALSE(IsShown("UI_PanelSelectGuardian"));

  Tap("Frame/Character_02");
  Wait(0.5);
  ExpectGoodLooks("UI_PanelSelectGuardian");
  ExpectError("Not Use Web");
  Tap("DecisionButton");
  Tap("UI_ScrollItemSelectGuardian(Clone)");
  Tap("DecisionButton");
  EXPECT_EQ(TextAt("Character_02/spt_LevelIcon/lbl_Name"), Text("IDS_PC_Job_3"));

  Open({});
  Tap("StageIcon1");
  EXPECT_EQ(TextAt("Character_02/spt_LevelIcon/lbl_Name"), Text("IDS_PC_Job_3"));
  Tap("StartButton");
  const auto start = Sent<Request_Game_Start_Grow>(CM_GAME_START_GROW);
  EXPECT_EQ(start.info.nStageID, 101u);
  EXPECT_EQ(start.info.nSubCharacter, static_cast<std::uint32_t>(archer));
  EXPECT_FALSE(IsShown("UI_StageReady"));
  EXPECT_TRUE(IsShown("Beacon"));
}

// The place for a partner exists for the story but not for a memory. Without plays left and
// without the means to pay, the start is refused and the window stays open. One play is enough to
// send the request.
TEST_F(StageMap, ASealedMemoryNeedsNoPartnerButAWayToPay) {
  Open({});
  for (const auto& [content, stage] :
       {std::pair(SingleDungeonType::SEALSTONE, 1101), {SingleDungeonType::STORY, 101}}) {
    data.contentType = content;
    Map().SelectStage(stage, 0);
    EXPECT_EQ(IsShown("Character_02"), content == SingleDungeonType::STORY);
    Back();
  }
  data.contentType = SingleDungeonType::SEALSTONE;
  Map().SelectStage(1101, 0);
  EXPECT_EQ(TextAt("StartButton/Label"), Text("SysMsg_Not_money"));
  Tap("StartButton");
  Frame(2);
  EXPECT_EQ(TextAt("UI_Tooltip"), Text("IDS_SingleIndun_NoPlay", Text("IDS_Item_56004001")));
  EXPECT_TRUE(IsShown("UI_StageReady"));
  UserInfo::instance().SetDungeonPlayCount(SingleDungeonType::SEALSTONE, 1, 0);
  Tap("StartButton");
  EXPECT_EQ(Sent<Request_Game_Start_Memory>(CM_GAME_START_MEMORY).info.nStageID, 1101u);
}

// A fifth of level 30 is 6, so 24 to 36 count as normal. The cases sit on both sides of each
// limit: 37 is easy and 23 is hard.
TEST_F(StageMap, AFifthAboveAndBelowTheAdvisedLevelIsFair) {
  Open({});
  for (const auto& [level, word] : {std::pair(37, "IDS_Difficult_Easy"),
                                    {36, "IDS_Difficult_Normal"},
                                    {24, "IDS_Difficult_Normal"},
                                    {23, "IDS_Difficult_Hard"}}) {
    hero.Level = level;
    Map().SelectStage(403, 0); // a stage for level 30
    EXPECT_EQ(TextAt("lbl_Diffcult"), Text(word)) << level;
    Back();
  }
}

TEST_F(StageMap, APromisedWeaponIsOneForTheLeadersClass) {
  Open({});
  for (const auto& [leader, weapon] :
       {std::pair(warrior, "IDS_Item_11014001"), {archer, "IDS_Item_11034001"}}) {
    // Set before the stage is selected, since the window chooses the weapon for the leader when it
    // opens.
    UserInfo::instance().Account().LeaderCharater = leader;
    Map().SelectStage(403, 0);
    EXPECT_EQ(TextAt("Stage_Reward_Item_Icon_2/Lb_Name"), Text(weapon));
    Back();
  }
}

TEST_F(StageMap, TooManySkillsLeaveTheLastRowToTheSpecialAction) {
  Open({});
  // Nine entries, more than there are rows, with keys that include a negative number and a letter.
  // The fifth row must still show a chosen skill, and the sixth must show 1011 instead of one more
  // 1012.
  for (const char* key : {"-1", "0", "1", "2", "3", "4", "5", "9", "x"}) hero.SelectSkills[key] = 1012;
  Tap("StageIcon1");
  Tap("Character_01/btn_SkillInfo");
  const auto& skills = TableManager::instance->tableDataSkillInfo;
  EXPECT_EQ(TextAt("Desc_group_5/lbl_skill_name"), Text(skills.GetData(1012)->name_kor));
  EXPECT_EQ(TextAt("Desc_group_6/lbl_skill_name"), Text(skills.GetData(1011)->name_kor));
  ExpectGoodLooks("Skill_Detail_Desc");
}

// A request for another kind of stage must leave the pending next stage alone. The one for the
// story opens the window and clears the flag, so it cannot open twice.
TEST_F(StageMap, TheNextStageAndAThemesRewardAreShown) {
  Open({});
  data.nextStageId = 101;
  data.isSettingNextStage = true;
  Map().NextStageReady(E_StageEventType::WARRIOR);
  EXPECT_TRUE(data.isSettingNextStage);
  Map().NextStageReady(E_StageEventType::STORY);
  EXPECT_TRUE(IsShown("UI_StageReady") && !data.isSettingNextStage);

  BaseItem sword;
  sword.ID = 11011001;
  sword.Value = 2;
  UI_ThemeReward::instance->ReceiveReward(100, {sword});
  EXPECT_TRUE(TextAt("lbl_Desc").ends_with("[-] 2개를 습득하였습니다."));
  ExpectGoodLooks("UI_ThemeReward");
  Tap("UI_ThemeReward/ButtonOK");
  EXPECT_FALSE(IsShown("UI_ThemeReward"));
}

// The second banner replaces the first while that one is still showing. Its action has not run
// after 1.9 seconds and has run once after 2.7. By then 3.7 seconds have passed since the first
// banner, so an action left over from it would have shown up in the count.
TEST_F(WindowGame, TheStartBannerRunsItsLatestActionOnceAndCloses) {
  int replaced = 0, runs = 0;
  CommonMethod::CreateEventOpenPopupStageStart("Old", "Old", [&] { ++replaced; });
  Wait(1);
  CommonMethod::CreateEventOpenPopupStageStart("Theme", "Stage", [&] { ++runs; });
  Wait(1.9);
  EXPECT_EQ(TextAt("LabelBottom"), "Stage");
  EXPECT_EQ(runs, 0);
  Wait(0.8);
  EXPECT_EQ(runs, 1);
  EXPECT_EQ(replaced, 0);
  EXPECT_FALSE(IsShown("UI_Popup_StageStart"));
}

} // namespace
