/*
 * Plays a newcomer's quests through the client's windows against the practice server: taking them,
 * walking, hunting, lessons, handing in, and recovery from refused or lost messages. Most tests
 * prepare the server's hero directly, bring the client up to date by a requested list or a warp,
 * wait until Tracked() finds the quest, and then tap. Two values steer what follows:
 * isAutoQuestProcess decides whether the hero goes on by himself, and the current quest's id says
 * what he follows, with -1 for nothing. What he then does is read from IsNavigation, IsAuto and
 * the windows that are shown.
 */
#include "app/developer/look_check.h"
#include "core/events/common_event.h"
#include "core/settings/game_option.h"
#include "engine/base/game_time.h"
#include "engine/host/store.h"
#include "engine/widgets/label.h"
#include "engine/widgets/tap_target.h"
#include "engine/widgets/touch_area.h"
#include "features/notices/auto_quest_question.h"
#include "features/quest/guide_ways.h"
#include "features/quest/hero_now.h"
#include "features/quest/lesson_needs.h"
#include "features/quest/lesson_pace.h"
#include "features/quest/quest_guide_manager.h"
#include "features/quest/quest_tap.h"
#include "features/quest/windows/ui_world_quest_alarm.h"
#include "features/quest/windows/ui_world_quest_info.h"
#include "features/quest/windows/ui_world_quest_manager.h"
#include "features/quest/windows/ui_world_quest_slot.h"
#include "features/tutorial/touch_step.h"
#include "features/tutorial/tutorial_manager.h"
#include "gear/items/use_item.h"
#include "kit/event_recorder.h"
#include "kit/field_game.h"
#include "kit/look.h"
#include "kit/reconnect.h"
#include "kit/window_game.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/records_of.h"
#include "player/store_key.h"
#include "practice/field/buffs.h"
#include "practice/field/damage.h"
#include "practice/player/hero_stats.h"
#include "practice/single/single_play.h"
#include "practice/world/bots/companions.h"
#include "practice/world/debug_commands.h"
#include "practice/world/hero/hero_load.h"
#include "practice/world/party/party.h"
#include "practice/world/quests/quests.h"
#include "practice/world/trade.h"
#include "protocol/hero/hero.h"
#include "protocol/hero/skills.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/quest_ids.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/quest_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"
#include "ui/hub/scene_change.h"
#include "ui/menu/enter_content.h"
#include "ui/menu/menu_guards.h"
#include "ui/menu/ui_main_category.h"
#include "ui/popups/quest_popups.h"
#include "world/hero/errands.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/panels/ui_user_info_mmo.h"
#include "world/town/npc_lobby_controller.h"
#include "world/travel/ask_for_ticket.h"
#include "world/windows/ui_world_die.h"

namespace {

constexpr std::int32_t visit = 11001, slimes = 11002, boars = 11003, scrollQuest = 12001;
// Tests that aren't about lessons finish these two quests first. Otherwise a lesson may begin and
// hold the hero before the quest in question gets its turn.
constexpr std::int32_t lastLesson = 11029, fightsAlone = 11015;
constexpr std::int32_t elder = 9001, slime = 20010001;
constexpr std::uint32_t potion = 54001001;

// A newcomer in the town, against a server that gives quests.
class QuestRoad : public FieldGame {
 public:
  void SetUp() override {
    server.world.givesQuests = true;
    ASSERT_NO_FATAL_FAILURE(EnterTownAsNewcomer());
    // The first quest has to be listed as well, because many tests begin with a tap on the
    // tracker's first row. The frames after it let the row settle before that tap.
    ASSERT_TRUE(InTime([] { return TownGame::Hero() && Tracked(visit); }));
    Frame(5);
  }

  static QuestGuideManager& Guide() { return *QuestGuideManager::instance; }
  // Null means either that the quest isn't listed or that there is no tracker at the moment, as
  // can happen around a change of scene. A condition that waits across a warp therefore has to
  // test the result before it reads a field.
  static UI_WorldQuest_Manager::Quest Tracked(std::int32_t id) {
    const auto tracker = UI_WorldQuest_Manager::instance;
    return tracker ? tracker->FindQuest_ID(id) : nullptr;
  }
  // With automatic quests a lesson can be handed in between two looks and leave the tracker, so a
  // completed quest counts just as one that is still listed as Complete.
  static bool IsLearnt(std::int32_t lesson) {
    const auto quest = Tracked(lesson);
    return Guide().IsCompleteQuest(lesson) || (quest && quest->Complete);
  }
  static int Current() { return UserInfo::instance().GetCurrentQuestID(); }
  // The hero is on the meadow when he accepts the hunt for slimes.
  void AcceptSlimesOnMeadow() {
    for (const std::int32_t done : {visit, lastLesson, fightsAlone})
      practice::FinishQuests(Newbie().player->Leader(), done);
    // The level is set before the warp, so the list of the new scene already contains the slimes
    // and needs no request of its own.
    Newbie().player->Leader().totalExp = practice::ExpOfLevel(3);
    practice::SendRegionWarp(server.world, Newbie(), meadow, {100, 100});
    ASSERT_TRUE(Arrives());
    ASSERT_TRUE(InTime([] { return Tracked(slimes) != nullptr; }));
    // Switched on only after the arrival, or the hero could set out by himself before he has the
    // hunt. The request below isn't awaited here: a caller who needs the quest to be Proceeding
    // waits for it.
    GameOption::instance->isAutoQuestProcess = true;
    Guide().Request_QuestProgress(slimes, elder, true);
  }
  // The hero stands beside the elder and has taken a quest from him. A lesson follows their talk.
  void TakeTaughtQuest() {
    constexpr std::int32_t before = 11101, wayPoint = 11102, cloak = 16011001;
    // The tap leads the hero to the elder, and the first Back ends their talk. A second later the
    // next Back closes the window that follows it, so that he stands there free for another quest.
    Tap("Quest/ScrollView/0");
    ASSERT_TRUE(InTime([] { return IsShown("UI_Conversation2"); }));
    Back();
    Wait(1);
    Back();
    practice::Hero& hero = Newbie().player->Leader();
    for (const std::int32_t done : {before, lastLesson, fightsAlone}) practice::FinishQuests(hero, done);
    // The experience changes on the server's hero alone. Refresh_LocalPlayerLevel tells the
    // client's guide the level, and the requested list brings the quests that it opens. Many tests
    // below repeat these three steps.
    hero.totalExp = practice::ExpOfLevel(7);
    Guide().Refresh_LocalPlayerLevel(7);
    Guide().Request_QuestInfo();
    // Give fills the bag on the server. The client's bag gets the same pieces through
    // AddInventoryItemData; without them the client would know of nothing better to wear, and no
    // lesson would follow.
    const auto gains = practice::Give(server.world, Newbie(), {practice::ItemAmount(cloak)});
    GameItem::instance->AddInventoryItemData(gains.pieces); // the lesson is about wearing it
    ASSERT_TRUE(InTime([] { return Tracked(wayPoint) != nullptr; }));
    TapQuest(Tracked(wayPoint));
    ASSERT_TRUE(InTime([] { return IsShown("UI_Conversation2"); }));
    Back();
    ASSERT_TRUE(InTime([] { return Tracked(wayPoint)->Proceeding; }));
  }
  practice::WorldClient& Newbie() { return Client("Newbie"); }
};

class QuestRoadInBothEditions : public QuestRoad, public testing::WithParamInterface<bool> {
 public:
  // The edition has to be chosen in the constructor, which runs before SetUp enters the town; the
  // whole game then starts in it.
  QuestRoadInBothEditions() {
    if (GetParam()) PlayInKw();
  }
};
INSTANTIATE_TEST_SUITE_P(InKw, QuestRoadInBothEditions, testing::Bool());

TEST_F(QuestRoad, ATapLeadsToTheElderWhoseQuestPaysOnceAndBringsTheNext) {
  Tap("Quest/ScrollView/0");
  ASSERT_TRUE(InTime([] { return IsShown("UI_Conversation2"); }));
  EXPECT_EQ(TextAt("0/Normal/lbl_progress"), "Talk to Mira 1/1");
  EXPECT_EQ(Current(), visit);
  EXPECT_TRUE(UI_WorldQuest_Alarm::instance->IsTargetNPC(visit));
  EXPECT_FALSE(UI_WorldQuest_Alarm::instance->IsTargetNPC(slimes)) << "still to come";
  // Ends the talk without handing the quest in, which the requests below do themselves.
  Back();
  Frame(5);
  // The chat is shown again after the talk.
  EXPECT_NE(IsShown("Panel_Simple"), IsWindowOpen());

  const auto potions = Newbie().player->Leader().bag.Count(potion);
  // A player can tap twice before the server answers. The second request must have no effect: the
  // bag may gain 10 potions, not 20, and the level rises from 1 to 2 only.
  for (int tap = 0; tap < 2; ++tap) Guide().Request_QuestComplete(visit, elder);
  EXPECT_TRUE(Guide().GetWaitResponseServer());
  ASSERT_TRUE(InTime([] { return Tracked(slimes) != nullptr; }));
  EXPECT_FALSE(Tracked(visit));
  EXPECT_EQ(UserInfo::instance().GetLevel(), 2);
  EXPECT_EQ(Newbie().player->Leader().bag.Count(potion), potions + 10);
  // The waiting flag has to fall again after the reply; as long as it is set, no further
  // completion is sent.
  ASSERT_TRUE(InTime([] { return !Guide().GetWaitResponseServer(); }));
  ASSERT_TRUE(InTime([] { return IsShown("UI_PopupQuestReward_Simple/Bg_images"); }));
  EXPECT_EQ(TextAt("UI_PopupQuestReward_Simple/Bg_images/LabelReward"), "[A New Face] Complete");

  UserInfo::instance().SetCurrentQuestID(-1); // as the window does when a quest is handed in
  ASSERT_TRUE(InTime([] { return IsShown("Frame/btn_alarm"); })); // the hero still stands beside the NPC
  Wait(1);
  Tap("Frame/btn_alarm");
  EXPECT_TRUE(InTime([] { return IsShown("UI_Conversation2"); }));
}

TEST_F(QuestRoad, WhatHeDoesForAListedQuestCountsBeforeHeHasTappedIt) {
  Tap("Quest/ScrollView/0");
  ASSERT_TRUE(InTime([] { return IsShown("UI_Conversation2"); }));
  Back();
  Guide().Request_QuestComplete(visit, elder);
  ASSERT_TRUE(InTime([] { return Tracked(slimes) && !Tracked(slimes)->Proceeding; }));
  // The hunt is listed but not accepted. Two counted kills start it by themselves, and both are
  // kept: the row reads 2/5, not 0/5.
  practice::CountDeed(server.world, *Newbie().player, QuestTitleType::BATTLE, slime, 2);
  EXPECT_TRUE(InTime([] { return Tracked(slimes)->Proceeding; }));
  EXPECT_EQ(TextAt("0/Normal/lbl_progress"), "Defeat slimes 2/5");
}

TEST_F(QuestRoad, WhoWantsQuestsToGoOnByThemselvesSetsOutAtOnce) {
  AnswerAutoQuests(true);
  // The answer alone makes him follow the first quest, without a tap on its row.
  EXPECT_TRUE(InTime([] { return Current() == visit && TownGame::Hero()->IsNavigation(); }));
  Tap("Quest/ScrollView/0");
  // A tap on the quest that is already being followed would normally stop the hero. This one comes
  // just after he has set out, so it is taken as meant to start him and changes nothing. After 1.5
  // seconds the same tap does stop him, and the id becomes -1.
  EXPECT_EQ(Current(), visit) << "the player's tap came too late";
  Wait(1.5);
  Tap("Quest/ScrollView/0");
  EXPECT_EQ(Current(), -1);
}

TEST_F(QuestRoad, ATapBetweenTwoLooksAndAHeldKeyCountAsInput) {
  // The look happens after the tap is over, so it only sees input that has been remembered since
  // the look before.
  const auto hasInput = [] {
    Frame(5); // the next look comes later than the tap's end
    return LookAtHero().hasInput;
  };
  EXPECT_FALSE(hasInput());
  Tap("Quest/ScrollView/0");
  EXPECT_TRUE(hasInput());
  Wait(1);
  EXPECT_FALSE(hasInput());
  // The key is pressed and never released. After the same second in which the tap was forgotten,
  // the held key still counts, although no new event has arrived.
  PostInput(KeyEvent{Key('w'), true});
  Wait(1);
  EXPECT_TRUE(hasInput());
}

TEST_F(QuestRoad, AWindowOnlyPausesTheWalk) {
  AnswerAutoQuests(true);
  ASSERT_TRUE(InTime([] { return TownGame::Hero()->IsNavigation(); }));
  UI_MainCategory::instance->ExecuteEvent(eEventDelegate::STORE);
  Wait(2);
  EXPECT_FALSE(TownGame::Hero()->IsNavigation());
  CloseUIAll();
  // The way to the elder is short, so he may have reached him and begun the talk before the look
  // sees him walk. Either one proves that the walk went on.
  EXPECT_TRUE(InTime([] { return TownGame::Hero()->IsNavigation() || IsShown("UI_Conversation2"); }));
}

TEST_F(QuestRoad, AWindowOnlyPausesTheHuntForAQuest) {
  ASSERT_NO_FATAL_FAILURE(AcceptSlimesOnMeadow());
  ASSERT_TRUE(InTime([] { return Tracked(slimes)->Proceeding; }));
  TapQuest(Tracked(slimes));
  ASSERT_TRUE(Within(120, [] { return FieldHero()->IsAuto(); }));
  // One press moves on to another manner of hunting instead of switching it off, so the hunt for
  // the quest must survive it. The wait below makes sure that the window interrupts a fight and
  // not a walk.
  FieldHero()->BtnEventAutoHunting(); // only changes how he hunts
  ASSERT_TRUE(Within(20, [] { return FieldHero()->IsBattleState && !FieldHero()->IsNavigation(); }));
  UI_MainCategory::instance->ExecuteEvent(eEventDelegate::STORE);
  Wait(1);
  EXPECT_FALSE(FieldHero()->IsAutoMode());
  CloseUIAll();
  EXPECT_TRUE(Within(20, [] { return FieldHero()->IsAutoMode(); }));
}

TEST_F(QuestRoad, AMemberWhoDoesNotComeAlongLeavesTheQuestsTeleport) {
  ASSERT_NO_FATAL_FAILURE(AcceptSlimesOnMeadow());
  ASSERT_TRUE(InTime([] { return Tracked(slimes)->Proceeding; }));
  // The hunt was accepted on the meadow. Back in the town he is far from it, so the tap has to use
  // the quest's teleport, which asks the party first.
  practice::SendRegionWarp(server.world, Newbie(), townRegion, {100, 100});
  ASSERT_TRUE(InTime([] { return TownGame::Hero() && Tracked(slimes); }));
  // The mood is set before the companion exists and joins, so he refuses the very first question.
  // The player has to read why the teleport didn't happen instead of waiting for it.
  practice::MoodOf(server.world) = practice::Mood::Refuses;
  server.world.botCount = 1;
  ASSERT_TRUE(InTime([this] { return !server.world.realm.bots.empty(); }));
  practice::JoinParty(server.world, Newbie().player, server.world.realm.bots[0]);
  TapQuest(Tracked(slimes));
  EXPECT_TRUE(Within(60, [] { return TextAt("UI_Tooltip") == Text("IDS_Party_Msg_RejectQuest"); }));
}

// The player only closes what opens, and lets the quests' windows count down.
TEST_F(QuestRoad, OnAutomaticQuestsANewcomerNeverStandsForAMinuteWithoutAReason) {
  constexpr double beat = 0.5, minute = 60;
  const auto isAskedForStage = [] { return bool(FindText("IDS_Ask_MoveDungeon")); };
  // Does one thing per beat, since each case returns: a fallen hero is revived before a lesson is
  // skipped, and a lesson before a page is closed. The quest's own window is left alone, because
  // it hands in by its countdown.
  const auto closeWhatOpens = [] {
    if (UI_WorldDie::instance && FieldHero() && FieldHero()->IsDead())
      return UI_WorldDie::instance->OnClickResurrectionOK();
    if (IsShown("btn_TutorialSkip")) return Tap("btn_TutorialSkip");
    if (IsPageOpen() && !UI_WorldQuest_Info::instance->IsQuestInfo) Back();
  };
  // Standing is allowed if the player can read the reason: a stopped walk, a quest that is ready
  // to be handed in, or something that waits for him.
  const auto saysWhy = [] {
    return FindText("IDS_Quest_Walk_Stopped") || FindText("IDS_Quest_Done_Hint") ||
           TextAt("UI_Tooltip").find("waits for you") != std::string::npos;
  };
  AnswerAutoQuests(true);
  Vec3 place(0);
  double played = 0, stood = 0;
  // The player says no to the first stage, and reads why the hero stands.
  for (bool isAsked = false; played < 20 * minute && !(isAsked && stood == 0 && saysWhy()); played += beat) {
    // The condition never holds, so this only lets half a second pass.
    Within(beat, [] { return false; }, 0.05);
    // Remembered for the rest of the run, because closeWhatOpens may close the question in the
    // same beat.
    isAsked = isAsked || isAskedForStage();
    closeWhatOpens();
    const auto* hero = WorldHero();
    const Vec3 now = hero ? hero->Figure().Position() : Vec3(0);
    // Hunting on the spot, a lesson and a scene without a hero aren't idleness, even though the
    // position doesn't change.
    const bool isBusy = !hero || (FieldHero() && FieldHero()->IsAutoMode()) || TutorialManager::IsRunning();
    // Any movement of more than 0.1, any business and any shown reason set the clock back to zero.
    // Otherwise half a second is added, so the assertion below fails at the 120th idle beat in a
    // row.
    stood = isBusy || glm::distance(now, place) > 0.1f || saysWhy() ? 0 : stood + beat;
    place = now;
    ASSERT_LT(stood, minute) << played << " s, quest " << Guide().GetCurrent_MainQuestID();
  }
  EXPECT_LT(played, 20 * minute) << "without coming to the first stage";
}

TEST_F(QuestRoad, TheBackKeyRefusesAutomaticQuests) {
  // The hero's stored answer would keep the question from being asked, so it is deleted first.
  Store().Delete(StoreKey("AUTO_QUEST_PROCESS", KeyOwner::Hero));
  ASSERT_TRUE(AskAboutAutoQuests());
  ASSERT_TRUE(InTime([] { return IsShown("UI_TitlePopup_TwoButton"); }));
  Back();
  EXPECT_FALSE(GameOption::instance->isAutoQuestProcess);
}

TEST_F(QuestRoad, AfterTheFirstQuestRolfOffersToTeachHimToFight) {
  // The offer is made once per account, and its mark is removed here so that it can come.
  Store().Delete(StoreKey("offeredFirstFight", KeyOwner::Account));
  GameOption::instance->isAutoQuestProcess = true;
  Tap("Quest/ScrollView/0");
  ASSERT_TRUE(InTime([] { return IsShown("UI_Conversation2"); }));
  Back();
  ASSERT_TRUE(Within(30, [] { return IsShown("UI_TitlePopup_TwoButton"); }));
  ExpectGoodLooks("UI_TitlePopup_TwoButton");
  EXPECT_EQ(TextAt("UI_TitlePopup_TwoButton/Frame/SpriteFrame/LabelContent"), Text("IDS_Tutorial_Offer"));
  Confirm();
  ASSERT_TRUE(InTime([] { return IsShown("Obj/btn_Exit"); }));
}

TEST_F(QuestRoad, NobodysThanksCloseTheWindowInWhichThePlayerReads) {
  constexpr std::int32_t trick = eQuestIdTutorial::USE_SKILL_THRICE;
  GameOption::instance->isAutoQuestProcess = false;
  Tap("Quest/ScrollView/0");
  ASSERT_TRUE(InTime([] { return IsShown("UI_Conversation2"); })); // the hero stands beside the elder
  Back();
  ASSERT_TRUE(InTime([] { return UI_WorldQuest_Info::instance->IsQuestInfo; }));
  Back();
  for (const std::int32_t lesson : {lastLesson, fightsAlone}) // otherwise another lesson would come first
    practice::FinishQuests(Newbie().player->Leader(), lesson);
  // The lesson needs level 5. It is accepted only after the current quest has been cleared, so
  // that the first quest's walk doesn't compete with it.
  Newbie().player->Leader().totalExp = practice::ExpOfLevel(5);
  Guide().Refresh_LocalPlayerLevel(5);
  Guide().Request_QuestInfo();
  ASSERT_TRUE(InTime([] { return Tracked(trick) != nullptr; }));
  UserInfo::instance().SetCurrentQuestID(-1);
  Guide().Request_QuestProgress(trick, elder, true);
  Wait(1);
  Open(Page::Skills);
  Wait(1);
  // The lesson asks for three uses, so it completes while the page of skills is open. The four
  // seconds afterwards are the time in which the thanks could wrongly replace that page.
  for (int uses = 0; uses < 3; ++uses) practice::CountFor(server.world, *Newbie().player, trick);
  ASSERT_TRUE(InTime([] { return Tracked(trick)->Complete; }));
  Wait(4);
  EXPECT_TRUE(IsOpen(Page::Skills));
  CloseUIAll();
  EXPECT_TRUE(InTime([] { return IsShown("UI_Conversation2"); })) << "she thanks him afterwards";
}

TEST_F(QuestRoad, WhatThePlayerTapsComesBeforeTheQuestThatWasNext) {
  constexpr std::int32_t trick = eQuestIdTutorial::USE_SKILL_THRICE;
  practice::Hero& hero = Newbie().player->Leader();
  hero.totalExp = practice::ExpOfLevel(5);
  for (const std::int32_t done : {slimes, lastLesson, fightsAlone}) practice::FinishQuests(hero, done);
  Guide().Refresh_LocalPlayerLevel(5);
  Guide().Request_QuestInfo();
  ASSERT_TRUE(InTime([] { return Tracked(boars) && Tracked(trick); }));
  AnswerAutoQuests(true);
  // The answer above has just planned the main quest. The click comes before that plan is carried
  // out and has to replace it; four seconds later the lesson must still be the current quest.
  UI_WorldQuest_Manager::instance->Exception_QuestSlot_Click(trick);
  Wait(4);
  EXPECT_EQ(Current(), trick);
}

TEST_F(QuestRoad, ByHimselfNoHeroOpensTheCraftingWindow) {
  constexpr std::int32_t before = 11201, tonic = 11202;
  practice::Hero& hero = Newbie().player->Leader();
  hero.totalExp = practice::ExpOfLevel(12);
  practice::FinishQuests(hero, before);
  Guide().Refresh_LocalPlayerLevel(12);
  Guide().Request_QuestInfo();
  ASSERT_TRUE(InTime([] { return Tracked(tonic) != nullptr; }));
  // Facts with needsPlayer keep the hero from starting such a quest by himself; he would otherwise
  // open a window in which only the player can choose.
  EXPECT_TRUE(FactsOf(*Tracked(tonic)).needsPlayer);
}

TEST_F(QuestRoad, ByItselfNoQuestLeadsAHeroOffTheDuelGrounds) {
  constexpr std::int32_t duelGrounds = 100002;
  const auto isAskedToLeave = [] { return IsShown("UI_TitlePopup_TwoButton"); };
  Guide().Request_QuestProgress(visit, elder, true);
  Wait(1);
  // The visit is complete before the warp, so on the duel grounds there is a quest to hand in, and
  // the automatic walk would have a reason to ask him to leave.
  practice::CountDeed(server.world, *Newbie().player, QuestTitleType::MEET, elder);
  GameOption::instance->isAutoQuestProcess = true;
  practice::SendRegionWarp(server.world, Newbie(), duelGrounds, {100, 100});
  ASSERT_TRUE(InTime([] { return FieldHero() && Tracked(visit) && Tracked(visit)->Complete; }));
  Wait(5);
  EXPECT_FALSE(isAskedToLeave());
  // The same quest and the same place, but now the wish comes from a tap, and the question has to
  // appear.
  TapQuest(Tracked(visit));
  EXPECT_TRUE(InTime(isAskedToLeave)) << "the player himself may want to";
}

TEST_F(QuestRoad, InTheMineHeHuntsForAQuestOrStays) {
  GameOption::instance->isAutoQuestProcess = true;
  constexpr std::int32_t mineHunt = 11107, hillHunt = 11108;
  practice::Hero& hero = Newbie().player->Leader();
  hero.totalExp = practice::ExpOfLevel(31);
  for (const std::int32_t done : {lastLesson, fightsAlone}) practice::FinishQuests(hero, done);
  for (const std::int32_t quest : {mineHunt, hillHunt}) {
    // The prerequisite is read from the table, so each hunt becomes available without its id being
    // repeated here.
    practice::FinishQuests(hero, TableManager::instance->tableDataQuestMMO.GetData(quest)->questid_prequest);
    practice::SendRegionWarp(server.world, Newbie(), hill, {100, 100});
    ASSERT_TRUE(Arrives());
    ASSERT_TRUE(InTime([quest] { return Tracked(quest) != nullptr; }));
    UI_WorldQuest_Manager::instance->Exception_QuestSlot_Click(quest);
    ASSERT_TRUE(InTime([quest] { return Current() == quest && Tracked(quest)->Proceeding; }));
    GoTo(GoPageType::MINE);
    ASSERT_TRUE(Arrives());
    const auto isUnderWay = [] { return FieldHero() && FieldHero()->IsNavigation(); };
    // Only the first hunt has its monsters in the mine. For the second one he must not set out:
    // ten seconds pass without a walk, Within returns false, and that equals the comparison.
    EXPECT_EQ(Within(10, isUnderWay), quest == mineHunt);
    if (quest != mineHunt) continue;
    // Takes the walk away from below him while the quest stays current. He has to notice by
    // himself that he stands still and set out again.
    CommonMethod::ResetNavController(); // a window does the same
    EXPECT_FALSE(isUnderWay());
    EXPECT_TRUE(Within(10, isUnderWay));
  }
}

TEST_F(QuestRoad, FromTheGiverHeGoesOnIntoACastle) {
  constexpr std::int32_t before = 11122, castleHunt = 11109;
  // He is placed next to the one who gives the quest, so that accepting it and leaving for the
  // castle follow each other without a walk in between.
  constexpr vector2 besideTheGiver{107, 180};
  practice::Hero& hero = Newbie().player->Leader();
  for (const std::int32_t done : {before, lastLesson, fightsAlone}) practice::FinishQuests(hero, done);
  hero.totalExp = practice::ExpOfLevel(31);
  practice::SendRegionWarp(server.world, Newbie(), hill, besideTheGiver);
  ASSERT_TRUE(Arrives());
  ASSERT_TRUE(InTime([] { return Tracked(castleHunt) != nullptr; }));
  UI_WorldQuest_Manager::instance->Exception_QuestSlot_Click(castleHunt);
  EXPECT_TRUE(InTime([] { return ActiveScene() == "Castle_01"; }));
  EXPECT_TRUE(InTime([] { return FieldHero() && FieldHero()->IsNavigation(); }));
}

TEST_F(QuestRoad, FromACastleHeIsAskedOnceToGoOnWithAQuest) {
  constexpr std::int32_t sunCastle = 4003;
  const auto isAskedToLeave = [] { return IsShown("UI_TitlePopup_TwoButton"); };
  for (const std::int32_t done : {slimes, lastLesson, fightsAlone})
    practice::FinishQuests(Newbie().player->Leader(), done);
  Newbie().player->Leader().totalExp = practice::ExpOfLevel(8);
  practice::SendRegionWarp(server.world, Newbie(), sunCastle, {94, 108});
  ASSERT_TRUE(InTime([] { return FieldHero() && Tracked(boars); }));
  AnswerAutoQuests(true); // plans the next quest, as handing one in does
  ASSERT_TRUE(InTime(isAskedToLeave));
  // The first button says no, the second yes. He stays in the castle with automatic quests still
  // on, so the reason for the question persists, and half a minute shows that the refusal is
  // remembered.
  Tap("UI_TitlePopup_TwoButton/Frame/SpriteFrame/ButtonOne");
  Wait(1);
  EXPECT_FALSE(Within(30, isAskedToLeave)) << "he has said no";
  // Once he is outside, the refusal has lost its point: he goes on with the quest and needs no tap
  // for it.
  practice::SendRegionWarp(server.world, Newbie(), townRegion, {100, 100});
  EXPECT_TRUE(Within(20, IsHeroUnderWay)) << "he has left";
}

TEST_F(QuestRoad, InACastleHeIsntAskedToLeaveForAStage) {
  constexpr std::int32_t mist = 4002, stage = 11135, sideStage = 11203;
  // All other chains are done.
  for (const std::int32_t done : {11144, 11202, 11028, 20014, 30105, 31123, lastLesson, fightsAlone})
    practice::FinishQuests(Newbie().player->Leader(), done);
  Newbie().player->Leader().totalExp = practice::ExpOfLevel(41);
  practice::SendRegionWarp(server.world, Newbie(), mist, {94, 108});
  // Only two quests are left, and both are about stages. If a walking quest remained, the hero
  // could rightly be asked to leave for it, and the test would prove nothing.
  ASSERT_TRUE(InTime([] { return FieldHero() && Tracked(stage) && Tracked(sideStage); }));
  AnswerAutoQuests(true); // plans the next quest, as handing one in does
  EXPECT_FALSE(Within(40, [] { return IsShown("UI_TitlePopup_TwoButton"); }));
}

TEST_F(QuestRoad, AHeroHuntsOnInACastleUnlessThePlayerAgreesToLeave) {
  constexpr std::int32_t sunCastle = 4003;
  GameOption::instance->isAutoQuestProcess = false;
  for (const std::int32_t done : {slimes, lastLesson, fightsAlone})
    practice::FinishQuests(Newbie().player->Leader(), done);
  Newbie().player->Leader().totalExp = practice::ExpOfLevel(8);
  practice::SendRegionWarp(server.world, Newbie(), sunCastle, {94, 108});
  ASSERT_TRUE(InTime([] { return FieldHero() && Tracked(boars); }));
  // Starts a hunt that belongs to no quest, so it has no end of its own and can only be
  // interrupted by the question.
  FieldHero()->AutoStart(QuestTitleType::NONE, 0);
  // The refusal has to come first: it leaves him in the castle, where the second tap can ask
  // again. The type std::string is needed because the name of the button is joined with + below,
  // which two plain literals don't allow.
  for (const std::string answer : {"One", "Two"}) {
    TapQuest(Tracked(boars));
    ASSERT_TRUE(InTime([] { return IsShown("UI_TitlePopup_TwoButton"); }));
    // While the question is open, the hunt is only paused: IsAuto still remembers it, but
    // IsAutoMode, which says whether he is acting on it now, is false. After a no he hunts on, and
    // after a yes he can leave at once.
    EXPECT_TRUE(FieldHero()->IsAuto());
    EXPECT_FALSE(FieldHero()->IsAutoMode()) << "a fight would refuse to let him leave";
    Tap("UI_TitlePopup_TwoButton/Frame/SpriteFrame/Button" + answer);
    Wait(0.5);
  }
  ASSERT_TRUE(InTime([] { return TownGame::Hero() != nullptr; }));
  EXPECT_TRUE(InTime(IsHeroUnderWay)) << "to the quest";
}

TEST_F(QuestRoad, AQuestOfTheCastleInWhichTheHeroIsKeepsHimThere) {
  constexpr std::int32_t before = 11122, hunt = 11109, castle = 4001;
  practice::FinishQuests(Newbie().player->Leader(), before);
  Newbie().player->Leader().totalExp = practice::ExpOfLevel(31);
  // Region 4001 is the castle of this hunt, so the tap must start the hunt right here. The
  // question about leaving would mean that the guide takes any castle for a place to get away
  // from.
  practice::SendRegionWarp(server.world, Newbie(), castle, {94, 108});
  ASSERT_TRUE(InTime([] { return FieldHero() && Tracked(hunt); }));
  Wait(1);
  TapQuest(Tracked(hunt));
  EXPECT_TRUE(Within(60, [] { return FieldHero()->IsAuto(); }));
  EXPECT_FALSE(IsShown("UI_TitlePopup_TwoButton"));
}

TEST_F(QuestRoad, FromTheDuelGroundsNoStageIsOffered) {
  constexpr std::int32_t duelGrounds = 100002, wayPoint = 11102, stage = 11103;
  for (const std::int32_t done : {wayPoint, lastLesson, fightsAlone})
    practice::FinishQuests(Newbie().player->Leader(), done);
  Newbie().player->Leader().totalExp = practice::ExpOfLevel(8);
  practice::SendRegionWarp(server.world, Newbie(), duelGrounds, {100, 100});
  ASSERT_TRUE(InTime([] { return FieldHero() && Tracked(stage); }));
  TapQuest(Tracked(stage));
  // The player gets a message instead of a question whose yes couldn't be carried out from here.
  EXPECT_TRUE(InTime([] { return bool(FindText("IDS_System_ContentsBattle")); }));
  EXPECT_FALSE(IsShown("UI_TitlePopup_TwoButton"));
}

TEST_F(QuestRoad, ATapOnAStageIsAnsweredWhileTheHeroHunts) {
  constexpr std::int32_t wayPoint = 11102, stage = 11103;
  GameOption::instance->isAutoQuestProcess = false;
  for (const std::int32_t done : {wayPoint, lastLesson, fightsAlone})
    practice::FinishQuests(Newbie().player->Leader(), done);
  Newbie().player->Leader().totalExp = practice::ExpOfLevel(8);
  practice::SendRegionWarp(server.world, Newbie(), meadow, {100, 100});
  ASSERT_TRUE(InTime([] { return FieldHero() && Tracked(stage); }));
  Guide().Request_QuestProgress(stage, elder, true);
  ASSERT_TRUE(InTime([] { return Tracked(stage)->Proceeding; }));
  FieldHero()->AutoStart(QuestTitleType::NONE, 0);
  Wait(1);
  // Makes sure that he is really hunting before the tap; a hero who stands idle would be asked
  // anyway.
  ASSERT_TRUE(FieldHero()->IsAutoMode());
  TapQuest(Tracked(stage));
  EXPECT_TRUE(InTime([] { return bool(FindText("IDS_Ask_MoveDungeon")); }));
}

TEST_F(QuestRoad, NorDoesALessonInSkillsThatOtherwiseTakesHimBack) {
  constexpr std::int32_t duelGrounds = 100002, lesson = eQuestIdTutorial::USE_SKILL_THRICE;
  practice::Player& player = *Newbie().player;
  player.Leader().totalExp = practice::ExpOfLevel(10);
  // The three uses are counted before the warp, so the first list on the duel grounds already
  // shows the lesson as complete. That is the moment in which handing it in could wrongly ask him
  // to leave.
  for (int time = 0; time < 3; ++time) practice::CountFor(server.world, player, lesson);
  practice::SendRegionWarp(server.world, Newbie(), duelGrounds, {100, 100});
  ASSERT_TRUE(InTime([] { return FieldHero() && Tracked(lesson) && Tracked(lesson)->Complete; }));
  Wait(5);
  EXPECT_FALSE(IsShown("UI_TitlePopup_TwoButton"));
}

TEST_F(QuestRoad, AQuestThatIsHandedInByItselfLeadsToTheNext) {
  for (const std::int32_t lesson : {lastLesson, fightsAlone})
    practice::FinishQuests(Newbie().player->Leader(), lesson);
  GameOption::instance->isAutoQuestProcess = true;
  Tap("Quest/ScrollView/0");
  ASSERT_TRUE(InTime([] { return IsShown("UI_Conversation2"); }));
  Back();
  ASSERT_TRUE(InTime([] { return Tracked(slimes) != nullptr; }));
  ASSERT_TRUE(InTime([] { return Tracked(slimes)->Proceeding && IsShown("UI_Conversation2"); }));
  Back();

  // The next quest also starts if the hero only reaches its level by the reward, and if there are other
  // quests.
  practice::CountDeed(server.world, *Newbie().player, QuestTitleType::BATTLE, slime, 15);
  ASSERT_TRUE(InTime([] { return Tracked(slimes)->bFullCount; }));
  // Removes the walk and the current quest, so the start of the next quest can only come from the
  // completion itself and not from something that was already under way.
  StopHeroNavigation();
  UserInfo::instance().SetCurrentQuestID(-1);
  Guide().Request_QuestComplete(slimes, elder);
  ASSERT_TRUE(InTime([] { return Tracked(boars) != nullptr; }));
  EXPECT_TRUE(InTime([] { return Tracked(boars)->Proceeding; }));
}

TEST_F(QuestRoad, ByHimselfAHeroGoesOnOnceWhatIsDoneIsPaidAndWhatIsTaughtIsLearnt) {
  constexpr std::int32_t trick = eQuestIdTutorial::USE_SKILL_THRICE;
  GameOption::instance->isAutoQuestProcess = true;
  practice::Hero& hero = Newbie().player->Leader();
  hero.totalExp = practice::ExpOfLevel(7);
  // Beside the elder no walk is needed, so walking at the end of the test would be a sign that he
  // has left too early.
  practice::SendRegionWarp(server.world, Newbie(), townRegion, {81, 118}); // beside the elder
  ASSERT_TRUE(InTime([] { return TownGame::Hero() && Tracked(trick); }));
  Guide().Request_QuestProgress(trick, elder, true);
  Wait(1);
  for (int uses = 0; uses < 3; ++uses) practice::CountFor(server.world, *Newbie().player, trick);
  ASSERT_TRUE(InTime([] { return Tracked(trick)->Complete; }));
  // Marks the lesson on hunting alone as known on the server. It is handed in without being
  // taught, while the other lesson still has to run, and the hero must wait for that one.
  practice::NeedsNoLesson(hero, practice::Lesson{fightsAlone}); // the change arrives with the next list
  EXPECT_TRUE(Within(40, [] { return Guide().IsCompleteQuest(fightsAlone); }, 0.5));
  ASSERT_TRUE(InTime(TutorialManager::IsRunning));
  Wait(5);
  EXPECT_FALSE(TownGame::Hero()->IsNavigation());
}

TEST_P(QuestRoadInBothEditions, TheLessonAboutGradesLeadsThroughTheWindowOfItsQuest) {
  constexpr std::int32_t graded = eQuestIdTutorial::QUEST_GRADE_UP;
  practice::Hero& hero = Newbie().player->Leader();
  hero.totalExp = practice::ExpOfLevel(17);
  practice::FinishQuests(hero, 11105);
  Guide().Refresh_LocalPlayerLevel(17);
  Guide().Request_QuestInfo();
  ASSERT_TRUE(InTime([] { return Tracked(graded) != nullptr; }));
  Guide().Request_QuestProgress(graded, elder, true);
  // The three buttons are the steps of the lesson, in their order. Each is tapped only when the
  // current step has found its target; an earlier tap would hit nothing or the step before.
  for (const char* button : {"Quest/ScrollView/0/Normal/btn_info", "QuestInfo/Frame/Buttons/btn_grade",
                             "QuestInfo/Frame/ButtonClose"}) {
    ASSERT_TRUE(Within(20, [] {
      const auto step = FindInScene<TouchStep>();
      return step && step->Target();
    })) << button;
    Wait(0.5);
    Tap(button);
  }
  EXPECT_TRUE(Within(30, [] { return !TutorialManager::IsRunning(); }));
}

TEST_F(QuestRoad, WhatIsTaughtComesBeforeAQuestThatHandsItselfIn) {
  practice::Hero& hero = Newbie().player->Leader();
  GameOption::instance->isAutoQuestProcess = true;
  practice::FinishQuests(hero, fightsAlone);
  Guide().Request_QuestProgress(visit, elder, true);
  Wait(1);
  // The visit and a lesson become ready at about the same time. The lesson has to win: it runs,
  // the visit stays in the tracker unpaid, and no quest is being followed meanwhile.
  hero.totalExp = practice::ExpOfLevel(5); // the first lesson in the town comes at this level
  Guide().Refresh_LocalPlayerLevel(5);
  practice::CountDeed(server.world, *Newbie().player, QuestTitleType::MEET, elder);
  Guide().Request_QuestInfo();
  ASSERT_TRUE(InTime([] { return Tracked(visit)->Complete; }));
  ASSERT_TRUE(InTime(TutorialManager::IsRunning));
  EXPECT_TRUE(Tracked(visit));
  EXPECT_EQ(Current(), -1);
}

TEST_F(QuestRoad, WithoutAWordBeforeNoLessonBeginsUnlessItsQuestIsTapped) {
  constexpr std::int32_t skillsGrow = 11021;
  practice::Hero& hero = Newbie().player->Leader();
  practice::FinishQuests(hero, fightsAlone);
  hero.totalExp = practice::ExpOfLevel(5);
  Guide().Refresh_LocalPlayerLevel(5);
  Guide().Request_QuestInfo();
  ASSERT_TRUE(InTime([] { return Tracked(skillsGrow) != nullptr; }));
  // Four seconds without a lesson show that becoming available isn't enough. After the tap the
  // same lesson has to start.
  Wait(4);
  EXPECT_FALSE(TutorialManager::IsRunning());
  TapQuest(Tracked(skillsGrow));
  ASSERT_TRUE(InTime(TutorialManager::IsRunning));
  // Switched on only while the lesson runs, so nothing led the hero away before. After the lesson
  // has been broken off, the main quest has to take over by itself.
  GameOption::instance->isAutoQuestProcess = true;
  TutorialManager::instance->TutorialCriticalExit();
  EXPECT_TRUE(InTime([] { return TownGame::Hero()->IsNavigation(); })) << "he continues with the main quest";
}

TEST_F(QuestRoad, WhoHasFallenReadsHowToGoOn) {
  practice::SendRegionWarp(server.world, Newbie(), meadow, {100, 100});
  ASSERT_TRUE(Arrives());
  practice::Zone zone{server.world, *Newbie().place};
  // The damage is far above any newcomer's health, so one blow is enough. It is dealt on the
  // server, and the client has to learn of the death by message.
  practice::ApplyDamage(zone, Hero()->objectID, {.damage = 1e7f});
  ASSERT_TRUE(InTime([] { return Hero()->IsDead(); }));
  Wait(3);
  UI_WorldDie::instance->OnClickResurrectionOK();
  ASSERT_TRUE(InTime([] { return IsPageOpen(); }));
  Back();
  EXPECT_TRUE(InTime([] {
    // The condition renews the battle state at each look, so the hero stays under attack for as
    // long as the test waits and can't walk off.
    Hero()->SetBattleState(true); // a monster bites him
    return bool(FindText("IDS_Quest_Walk_Stopped"));
  }));
}

TEST_F(QuestRoad, WhoHasFallenHandsInByHimselfOnceHeStandsAgain) {
  practice::SendRegionWarp(server.world, Newbie(), meadow, {100, 100});
  ASSERT_TRUE(Arrives());
  Guide().Request_QuestProgress(visit, elder, true);
  Wait(1);
  practice::Zone zone{server.world, *Newbie().place};
  practice::ApplyDamage(zone, Hero()->objectID, {.damage = 1e7f});
  ASSERT_TRUE(InTime([] { return Hero()->IsDead(); }));
  GameOption::instance->isAutoQuestProcess = true;
  // The visit becomes complete while he lies dead. It can't be handed in then, and the plan for it
  // has to survive the revival and the page that opens after it.
  practice::CountDeed(server.world, *Newbie().player, QuestTitleType::MEET, elder);
  Wait(3);
  UI_WorldDie::instance->OnClickResurrectionOK();
  ASSERT_TRUE(InTime([] { return IsPageOpen(); })); // suggests ways to grow stronger
  Back();
  EXPECT_TRUE(InTime([] { return Current() == visit && Hero()->IsNavigation(); }));
}

TEST_F(QuestRoad, WhoHasChangedHisMindStaysWhereHeIs) {
  AnswerAutoQuests(true);
  TapWhenShown("btn_Extend");
  Wait(2);
  // The wish is withdrawn while the menu keeps the hero waiting. Closing the menu normally resumes
  // the walk, so the option has to be read again at that moment.
  GameOption::instance->isAutoQuestProcess = false;
  Back();
  Wait(3);
  EXPECT_EQ(Current(), -1);
}

TEST_F(QuestRoad, TheMenuStaysClosedWhileAQuestIsHandedIn) {
  Guide().Request_QuestComplete(visit, elder);
  // The tap comes while the completion is still unanswered. It must open nothing, and the message
  // that something isn't open yet would be the wrong explanation for it.
  Tap(FindShown("btn_Extend")->Path());
  EXPECT_FALSE(Within(2, [] { return UI_MainCategory::instance->IsUIMainCategory; }));
  EXPECT_FALSE(FindText("IDS_System_NotOpenYet"));
}

TEST_F(QuestRoad, ARefusedOrLostCompletionLetsThePlayerTapAgain) {
  // In the first case the server refuses the request, in the second its answer gets lost. Both
  // leave the client without a result, and if the waiting flag stayed set, the second round could
  // not even send its request.
  const practice::Fault faults[] = {{practice::Fault::Kind::denied, "CM_QUEST_COMPLETE"},
                                    {practice::Fault::Kind::dropped, "SM_QUEST_COMPLETE"}};
  for (const auto& fault : faults) {
    server.world.Misbehave(fault);
    Guide().Request_QuestComplete(visit, elder);
    EXPECT_TRUE(Guide().GetWaitResponseServer());
    EXPECT_TRUE(InTime([] { return !Guide().GetWaitResponseServer(); }));
  }
}

TEST_F(QuestRoad, WhoWasRefusedHandsInAgainOnTheSpot) {
  Tap("Quest/ScrollView/0");
  ASSERT_TRUE(InTime([] { return IsShown("UI_Conversation2"); }));
  Back();
  ASSERT_TRUE(InTime([] { return UI_WorldQuest_Info::instance->IsQuestInfo; }));
  Wait(1);
  // The fault is set just before the window's button is tapped, so it hits this completion. The
  // hero hasn't moved, so he must find the elder as his target again without having to walk away
  // and return.
  server.world.Misbehave({practice::Fault::Kind::denied, "CM_QUEST_COMPLETE"});
  Tap("btn_right");
  EXPECT_TRUE(InTime([] { return UI_WorldQuest_Alarm::instance->GetTargetNPC() != nullptr; }));
}

TEST_F(QuestRoad, TheNextQuestComesThoughTheListThatBringsItIsLostOnce) {
  Tap("Quest/ScrollView/0");
  ASSERT_TRUE(InTime([] { return IsShown("UI_Conversation2"); }));
  Back();
  Frame(5);
  // Only the list that follows the completion is lost, not the completion itself. The quest is
  // paid, but without another request the tracker would stay without the next one.
  server.world.Misbehave({practice::Fault::Kind::missing, "SM_QUEST_INFO"});
  Guide().Request_QuestComplete(visit, elder);
  EXPECT_TRUE(InTime([] { return Tracked(slimes) != nullptr; }));
}

TEST_F(QuestRoad, AScenesFirstListIsRequestedAgainIfItIsLost) {
  // The list is lost on arrival, before the scene has ever shown a quest. Nothing else would
  // trigger a new request, hence the longer limit of ten seconds for the client to ask again.
  server.world.Misbehave({practice::Fault::Kind::missing, "SM_QUEST_INFO"});
  practice::SendRegionWarp(server.world, Newbie(), meadow, {100, 100});
  ASSERT_TRUE(Arrives());
  EXPECT_TRUE(Within(10, [] { return Tracked(visit) != nullptr; }));
}

TEST_F(QuestRoad, ALevelThatWasReachedDuringAnOutageBringsTheNextQuest) {
  practice::Hero& hero = Newbie().player->Leader();
  for (const auto& [done, next, level] : {std::tuple(visit, slimes, 3), {slimes, boars, 5}}) {
    // The connection is closed before the server's hero changes, so no message can tell the
    // client. Only the comparison after Reconnect can bring the level and the next quest.
    Newbie().Close();
    practice::FinishQuests(hero, done);
    hero.totalExp = practice::ExpOfLevel(level);
    ASSERT_NO_FATAL_FAILURE(Reconnect());
    EXPECT_TRUE(InTime([next] { return Tracked(next) != nullptr; })) << next;
    practice::SendRegionWarp(server.world, Newbie(), meadow, {100, 100}); // the next round begins in a field
    ASSERT_TRUE(InTime([] { return FieldHero() != nullptr; }));
    Wait(1);
  }
}

TEST_F(QuestRoad, WhileTheStoryWaitsForALevelTheHeroReadsWhichAndThenGoesOn) {
  constexpr std::int32_t before = 11135, reachLevel = 11136, next = 11123;
  constexpr std::int32_t sideQuests[] = {eQuestIdTutorial::WEAPON_ENCHANT, 11206}; // the last of two chains
  practice::Hero& hero = Newbie().player->Leader();
  for (const std::int32_t done : {before, lastLesson, fightsAlone}) practice::FinishQuests(hero, done);
  // Nothing else may be left to do, or the hero would follow a side quest instead of telling the
  // player that he waits for level 44.
  for (const std::int32_t done : sideQuests) practice::FinishQuests(hero, done);
  hero.totalExp = practice::ExpOfLevel(41);
  Guide().Refresh_LocalPlayerLevel(41);
  Guide().Request_QuestInfo();
  ASSERT_TRUE(InTime([] { return Tracked(reachLevel) != nullptr; }));
  AnswerAutoQuests(true);
  const auto readsLevel = [] { return TextAt("UI_Tooltip").find("44") != std::string::npos; };
  EXPECT_TRUE(Within(50, readsLevel));
  EventRecorder notices;
  // Listening starts before the level rises; the notice could otherwise pass unseen.
  notices.Listen(eEventMainKey::EMK_COMMON_UI, CommonEvent::OpenSystemNotice, "notice");
  hero.totalExp = practice::ExpOfLevel(44);
  // A hero on AUTO doesn't hand in, so the player has to read it.
  EXPECT_TRUE(InTime(
      [&] { return testing::Value(notices.Taken(), testing::Contains(testing::HasSubstr("(44/44)"))); }));
  EXPECT_TRUE(Within(60, [] { return Tracked(next) != nullptr; }));
}

TEST_F(QuestRoad, WhoComesBackUnderAnotherIdIsToldOfHisNewLevelToo) {
  const auto player = Newbie().player;
  Newbie().Close();
  // With the object's id cleared, the hero returns as a different object. The client must
  // recognise him as the same one and compare his new level with the old, or the rise from 1 to 3
  // would go unannounced.
  player->location.objectId = 0;
  player->Leader().totalExp = practice::ExpOfLevel(3);
  ASSERT_NO_FATAL_FAILURE(Reconnect());
  EXPECT_TRUE(InTime([] { return IsShown("UI_Popup_LevelUp_Simple"); }));
}

TEST_F(QuestRoad, KillsCountAndHuntingOnRaisesWhatIsPaid) {
  practice::FinishQuests(Newbie().player->Leader(), visit);
  Newbie().player->Leader().totalExp = practice::ExpOfLevel(3);
  practice::SendRegionWarp(server.world, Newbie(), meadow, {100, 100});
  ASSERT_TRUE(Arrives());
  ASSERT_TRUE(InTime([] { return Tracked(slimes) != nullptr; }));
  TapQuest(Tracked(slimes));
  ASSERT_TRUE(InTime([] { return Tracked(slimes)->Proceeding; }));
  EXPECT_EQ(Current(), slimes);

  const auto kill = [this](int times) {
    practice::CountDeed(server.world, *Newbie().player, QuestTitleType::BATTLE, slime, times);
    Wait(0.1);
  };
  kill(4);
  EXPECT_EQ(Tracked(slimes)->CurCount, 4);
  EXPECT_FALSE(Tracked(slimes)->Complete);
  kill(1);
  EXPECT_TRUE(Tracked(slimes)->Complete);
  // Read at exactly 5 kills, where the reward hasn't grown yet. With 10 more the hunt is full at
  // 15, and one and a half times that gold is due.
  const int reward = Guide().GetOverType_Gold(*Tracked(slimes), true);
  kill(10);
  EXPECT_TRUE(Tracked(slimes)->bFullCount);
  EXPECT_EQ(Guide().GetOverType_Gold(*Tracked(slimes), true), reward * 3 / 2);
}

TEST_F(QuestRoad, WhoHasHuntedByHandRestsAndIsLedOn) {
  ASSERT_NO_FATAL_FAILURE(AcceptSlimesOnMeadow());
  Wait(1);
  practice::CountDeed(server.world, *Newbie().player, QuestTitleType::BATTLE, slime, 5);
  Wait(3);
  // He has the 5 kills that the hunt asks for, made by hand. For the first seconds he is left
  // alone, because the player may still be fighting.
  EXPECT_FALSE(Hero()->IsNavigation() || Hero()->IsAutoMode()) << "he may hunt on by hand";
  // Being bitten mustn't count as the player's own fighting. The state is set again at each look,
  // so a hero who waited for peace would never start.
  const auto leavesWhileBitten = [] {
    Hero()->SetBattleState(true);
    return Hero()->IsAutoMode();
  };
  EXPECT_TRUE(Within(20, leavesWhileBitten)) << "for a higher reward";
  // Ten more make 15, where the reward stops growing. Now the automatic hunt has to end, and the
  // town's scene shows that he is on his way to hand in.
  practice::CountDeed(server.world, *Newbie().player, QuestTitleType::BATTLE, slime, 10);
  EXPECT_TRUE(Within(60, [] { return TownHero() != nullptr; }, 0.5)) << "to the elder";
}

TEST_F(QuestRoad, ADemonLeavesOnceHisFormEnds) {
  constexpr double form = 20; // seconds
  ASSERT_NO_FATAL_FAILURE(AcceptSlimesOnMeadow());
  Tap("Quest/ScrollView/0");
  ASSERT_TRUE(Within(60, [] { return Hero()->IsAuto(); }));
  practice::Zone zone(server.world, *Newbie().place);
  practice::GiveBuff(zone, Newbie().player->location.objectId,
                     {.id = practice::demonFormBuff, .seconds = form});
  ASSERT_TRUE(InTime([] { return Hero()->isDemonForm; }));
  practice::CountDeed(server.world, *Newbie().player, QuestTitleType::BATTLE, slime, 15);
  // The quest is full at once, but leaving now would waste the form. The three seconds of margin
  // keep the look from running into the form's own end.
  EXPECT_FALSE(Within(form - 3, [] { return !Hero() || !Hero()->IsAuto(); }));
  EXPECT_TRUE(Within(60, [] { return TownHero() != nullptr; }, 0.5)) << "to the elder";
}

TEST_F(QuestRoad, OnlyThePlayerEndsTheAutoThatHeHasSwitchedOn) {
  ASSERT_NO_FATAL_FAILURE(AcceptSlimesOnMeadow());
  // This press is the player's, not the quest's, which makes the difference: the full hunt doesn't
  // end it, even after half a minute.
  Hero()->BtnEventAutoHunting();
  practice::CountDeed(server.world, *Newbie().player, QuestTitleType::BATTLE, slime, 15);
  Wait(30);
  ASSERT_TRUE(Tracked(slimes)->Complete);
  EXPECT_TRUE(Hero()->IsAuto());
  // The button goes through several manners of hunting before it switches off, so it is pressed
  // until the hunt has ended, at most three times.
  for (int presses = 0; presses < 3 && Hero()->IsAutoMode(); ++presses) Hero()->BtnEventAutoHunting();
  EXPECT_TRUE(Within(60, [] { return TownHero() != nullptr; }, 0.5)) << "then he hands the quest in";
}

TEST_F(QuestRoad, AwayFromItsMonstersAHuntIsHandedInButNotGoneOnWith) {
  for (const std::int32_t done : {visit, lastLesson, fightsAlone})
    practice::FinishQuests(Newbie().player->Leader(), done);
  practice::GiveExp(server.world, Newbie(), practice::ExpOfLevel(3));
  Guide().Request_QuestInfo();
  ASSERT_TRUE(InTime([] { return Tracked(slimes) != nullptr; }));
  GameOption::instance->isAutoQuestProcess = true;
  // The kills are counted while he stands in the town. The reward could still grow, but there is
  // nothing to hunt here, so he must go to the elder instead of travelling back for more.
  practice::CountDeed(server.world, *Newbie().player, QuestTitleType::BATTLE, slime, 5);
  EXPECT_TRUE(Within(20, [] { return Current() == slimes; }));
  EXPECT_TRUE(Within(60, [] { return IsShown("UI_Conversation2"); })) << "the elder rewards him";
}

TEST_F(QuestRoad, ATapAcceptsAQuestThatIsPlayedWithoutAWalkToo) {
  constexpr std::int32_t wayPoint = 11102, stage = 11103, hunt = 11004, ride = 90001;
  constexpr std::int32_t newClass = eQuestIdTutorial::ADVANCE_CLASS;
  practice::Hero& hero = Newbie().player->Leader();
  hero.totalExp = practice::ExpOfLevel(10);
  Guide().Refresh_LocalPlayerLevel(10);
  // A stage, a new class and a ride are all done in windows. Each round finishes the quest before
  // it, which makes the next one appear, and the tap has to accept it even though no walk follows.
  for (const auto& [before, quest] : {std::pair(wayPoint, stage), {hunt, newClass}, {newClass, ride}}) {
    practice::FinishQuests(hero, before);
    Guide().Request_QuestInfo();
    ASSERT_TRUE(InTime([quest] { return Tracked(quest) != nullptr; })) << quest;
    TapQuest(Tracked(quest));
    EXPECT_TRUE(InTime([quest] { return Tracked(quest)->Proceeding; })) << quest;
  }
}

TEST_F(QuestRoad, AStageThatWasWonBeforeCounts) {
  constexpr std::int32_t wayPoint = 11102, stage = 11103;
  GameOption::instance->isAutoQuestProcess = false;
  practice::Hero& hero = Newbie().player->Leader();
  hero.totalExp = practice::ExpOfLevel(8);
  for (const std::int32_t done : {wayPoint, lastLesson, fightsAlone}) practice::FinishQuests(hero, done);
  // The stages are cleared before the quest exists for this hero. Accepting it has to look back at
  // them, since no new victory will come to count.
  practice::ClearStages(*Newbie().player, 6); // maybe with another hero
  Guide().Refresh_LocalPlayerLevel(8);
  Guide().Request_QuestInfo();
  ASSERT_TRUE(InTime([] { return Tracked(stage) != nullptr; }));
  TapQuest(Tracked(stage));
  EXPECT_TRUE(InTime([] { return Tracked(stage)->Complete; }));
  CloseUIAll();
  EXPECT_TRUE(InTime([] { return bool(FindText("IDS_Quest_Done_Hint")); }));
}

TEST_F(QuestRoad, StagesOfAnotherHeroRaiseTheLevelOneByOne) {
  constexpr std::int32_t wayPoint = 11102, stage = 11103, banditCamp = 11113;
  GameOption::instance->isAutoQuestProcess = false;
  practice::Hero& hero = Newbie().player->Leader();
  // The hero begins above the start of level 8, so a rise that simply added all earned experience
  // could jump over a level.
  hero.totalExp = practice::ExpOfLevel(8) + 1000;
  for (const std::int32_t done : {wayPoint, lastLesson, fightsAlone}) practice::FinishQuests(hero, done);
  practice::ClearStages(*Newbie().player, 9);
  Guide().Refresh_LocalPlayerLevel(8);
  Guide().Request_QuestInfo();
  ASSERT_TRUE(InTime([] { return Tracked(stage) && Tracked(stage)->Complete; }));
  // The stages are cleared up to 9, enough for both quests, but each quest raises him only when
  // its turn comes: 8 to 9 with the first, 9 to 10 after that one has been handed in.
  EXPECT_EQ(hero.Level(), 9);
  Guide().Request_QuestComplete(stage, 0);
  ASSERT_TRUE(InTime([] { return Tracked(banditCamp) != nullptr; }));
  EXPECT_EQ(hero.Level(), 10);
}

TEST_F(QuestRoad, OnlyTheStageThatAQuestNamesCountsForIt) {
  constexpr std::int32_t story = 11103, banditCamp = 11113;
  practice::Player& player = *Newbie().player;
  player.Leader().totalExp = practice::ExpOfLevel(10);
  practice::FinishQuests(player.Leader(), story);
  Guide().Refresh_LocalPlayerLevel(10);
  // The stage of level 6 belongs to another quest and must change nothing. With 9 the quest is
  // complete, and only then does the hero's experience grow, too.
  for (const int level : {6, 9}) {
    practice::ClearStages(player, level);
    Guide().Request_QuestInfo();
    Wait(1);
    ASSERT_TRUE(Tracked(banditCamp));
    EXPECT_EQ(Tracked(banditCamp)->Complete, level == 9);
    EXPECT_EQ(player.Leader().totalExp > practice::ExpOfLevel(10), level == 9)
        << "another hero has had the stage's experience";
  }
}

TEST_F(QuestRoad, AHeroWhoComesBackFromTheStoryGoesOnWithHisQuests) {
  constexpr std::int32_t wayPoint = 11102, stage = 11103;
  constexpr std::string_view yes = "UI_TitlePopup_TwoButton/Frame/SpriteFrame/ButtonTwo";
  practice::Hero& hero = Newbie().player->Leader();
  hero.totalExp = practice::ExpOfLevel(8);
  for (const std::int32_t done : {wayPoint, lastLesson, fightsAlone}) practice::FinishQuests(hero, done);
  Guide().Refresh_LocalPlayerLevel(8);
  Guide().Request_QuestInfo();
  ASSERT_TRUE(InTime([] { return Tracked(stage) != nullptr; }));
  GameOption::instance->isAutoQuestProcess = true;
  ThisHero().Of<Errands>().GoOn();
  // Waits for the list of stages before it returns to the town; leaving earlier would test a visit
  // that never took place. Its assertions end only the lambda, so each call is wrapped to stop the
  // test as well.
  const auto comeBack = [] {
    ASSERT_TRUE(InTime([] { return ActiveScene() == "StageSelectTemp4"; }));
    Wait(1);
    CommonMethod::GotoLobby();
    ASSERT_TRUE(InTime([] { return TownGame::Hero() != nullptr; }));
  };
  // He enters by himself while the question is still due, so it has not been answered and must
  // come once he is back.
  EnterContent(SingleDungeonType::STORY); // before the quest has asked
  ASSERT_NO_FATAL_FAILURE(comeBack());
  ASSERT_TRUE(InTime([yes] { return IsShown(yes); }));
  Wait(1);
  Tap(yes);
  ASSERT_NO_FATAL_FAILURE(comeBack());
  Wait(3);
  EXPECT_FALSE(IsShown(yes)) << "the player has closed the list of stages";
  EnterContent(SingleDungeonType::STORY);
  // The finished stage makes another one the next quest. The refusal was about the old one only,
  // so the question may come again.
  practice::FinishQuests(hero, stage);
  ASSERT_NO_FATAL_FAILURE(comeBack());
  EXPECT_TRUE(InTime([yes] { return IsShown(yes); })) << "the next quest is about a stage, too";
}

TEST_F(QuestRoad, AQuestionAboutAStageWaitsUntilTheHeroIsSafe) {
  constexpr std::int32_t wayPoint = 11102, stage = 11103;
  practice::Hero& hero = Newbie().player->Leader();
  hero.totalExp = practice::ExpOfLevel(8);
  for (const std::int32_t done : {wayPoint, lastLesson, fightsAlone}) practice::FinishQuests(hero, done);
  practice::SendRegionWarp(server.world, Newbie(), 2001, {150, 50}); // among boars
  ASSERT_TRUE(InTime([] { return FieldHero() && Tracked(stage); }));
  GameOption::instance->isAutoQuestProcess = true;
  ThisHero().Of<Errands>().GoOn();
  ASSERT_TRUE(InTime([] { return FieldHero()->IsNavigation(); }));
  // Removes the walk but not the danger. The question can then come early, while boars still
  // attack, and the check after the wait proves that it didn't.
  CommonMethod::ResetNavController(); // a window that the player opens on the way does the same
  ASSERT_TRUE(InTime([] { return IsShown("UI_TitlePopup_TwoButton/Frame/SpriteFrame/ButtonTwo"); }));
  EXPECT_FALSE(IsInDanger());
}

TEST_F(QuestRoad, AfterAStageTheWindowOfItsQuestOpensOnce) {
  constexpr std::int32_t wayPoint = 11102, stage = 11103;
  practice::Hero& hero = Newbie().player->Leader();
  hero.totalExp = practice::ExpOfLevel(8);
  for (const std::int32_t done : {wayPoint, lastLesson, fightsAlone}) practice::FinishQuests(hero, done);
  Guide().Refresh_LocalPlayerLevel(8);
  Guide().Request_QuestProgress(stage, elder, true);
  ASSERT_TRUE(InTime([] { return Tracked(stage) && Tracked(stage)->Proceeding; }));
  GameOption::instance->isAutoQuestProcess = true;
  // Notes that he left for this quest's stage. The deed below then stands for the victory, and the
  // window opens because the two belong together.
  ThisHero().Of<Errands>().GoesToStage(stage);
  practice::CountDeed(server.world, *Newbie().player, QuestTitleType::SINGLE_DUNGEON_GROW, 0);
  ASSERT_TRUE(InTime([] { return IsShown("QuestInfo/Frame"); }));
  Tap("QuestInfo/Frame/ButtonClose");
  // The quest is still complete and unpaid, so the reason for the window persists; it must not
  // open a second time by itself.
  Wait(4);
  EXPECT_FALSE(IsShown("QuestInfo/Frame")) << "the player has closed it to keep the quest";
}

// The horse can only be upgraded once, so an upgrade before the quest has to count for it.
TEST_F(QuestRoad, AHorseThatHasRisenBeforeItsQuestCounts) {
  constexpr std::int32_t feeding = 31111, warHorse = 31123;
  practice::Hero& hero = Newbie().player->Leader();
  // The upgrade is counted before the quest in front of it is finished, so at that time the war
  // horse's quest isn't open yet.
  practice::CountFor(server.world, *Newbie().player, warHorse);
  hero.totalExp = practice::ExpOfLevel(18);
  practice::FinishQuests(hero, feeding);
  Guide().Refresh_LocalPlayerLevel(18);
  Guide().Request_QuestInfo();
  EXPECT_TRUE(InTime([] { return Tracked(warHorse) && Tracked(warHorse)->Complete; }));
}

TEST_F(QuestRoad, TheNewClassIsTakenInTheWindowThatItsQuestOpens) {
  constexpr std::int32_t hunt = 11004, newClass = eQuestIdTutorial::ADVANCE_CLASS;
  Newbie().player->Leader().totalExp = practice::ExpOfLevel(10);
  practice::FinishQuests(Newbie().player->Leader(), hunt);
  Guide().Refresh_LocalPlayerLevel(10);
  Guide().Request_QuestInfo();
  ASSERT_TRUE(InTime([] { return Tracked(newClass) != nullptr; }));
  TapQuest(Tracked(newClass));
  TapWhenShown("ClassIconGroup/IconStep_2");
  // Opening the step's icon only shows the class. The quest completes through the request below,
  // when the server has really changed it.
  EXPECT_FALSE(Tracked(newClass)->Complete);
  SendRequest(Request_JobUpgrade(WorldMap_CM_Protocol::CM_HERO_JOB_UPGRADE));
  EXPECT_TRUE(InTime([] { return Tracked(newClass)->Complete; }));
}

TEST_F(QuestRoad, TheMountThatAQuestAsksForIsSummonedInTheWindowThatItOpens) {
  constexpr std::uint32_t whistle = 52004001;
  Newbie().player->Leader().totalExp = practice::ExpOfLevel(10);
  practice::FinishQuests(Newbie().player->Leader(), eQuestIdTutorial::ADVANCE_CLASS);
  practice::Give(server.world, Newbie(), {practice::ItemAmount(whistle)});
  Guide().Refresh_LocalPlayerLevel(10);
  Guide().Request_QuestInfo();
  ASSERT_TRUE(InTime([] { return Tracked(eQuestIdTutorial::SUMMON_VEHICLE_HORSE) != nullptr; }));
  TapQuest(Tracked(eQuestIdTutorial::SUMMON_VEHICLE_HORSE));
  ASSERT_TRUE(InTime([] { return IsShown("Buttons/btn_Summon"); }));
  EXPECT_FALSE(Tracked(eQuestIdTutorial::SUMMON_VEHICLE_HORSE)->Complete);
  // Switched on only now, so that the tap on the button is the first thing to happen under it. For
  // five seconds the hero must not walk off, because the window of the mounts is still open.
  GameOption::instance->isAutoQuestProcess = true;
  Tap("Buttons/btn_Summon");
  EXPECT_TRUE(InTime([] { return Tracked(eQuestIdTutorial::SUMMON_VEHICLE_HORSE)->Complete; }));
  Wait(5);
  EXPECT_FALSE(TownGame::Hero()->IsNavigation());
  AllClose();
  // The hero hands the quest in automatically.
  EXPECT_TRUE(InTime([] { return UI_WorldQuest_Info::instance->IsQuestInfo; }));
}

TEST_F(QuestRoad, WhoSendsTheHeroToSomebodyElseIsNotWhomHeIsToMeet) {
  constexpr std::int32_t stage = 11114, visitElsewhere = 11005;
  Tap("Quest/ScrollView/0");
  ASSERT_TRUE(InTime([] { return IsShown("UI_Conversation2"); }));
  Back();
  ASSERT_TRUE(InTime([] { return UI_WorldQuest_Info::instance->IsQuestInfo; }));
  Back();
  practice::Hero& hero = Newbie().player->Leader();
  // At this level the elder gives a quest that is about visiting somebody else. The hero stands
  // right beside him, which is the case in which giver and goal could be confused.
  hero.totalExp = practice::ExpOfLevel(11);
  practice::FinishQuests(hero, stage);
  Guide().Refresh_LocalPlayerLevel(11);
  Guide().Request_QuestInfo();
  ASSERT_TRUE(InTime([] { return Tracked(visitElsewhere) != nullptr; }));
  UserInfo::instance().SetCurrentQuestID(-1);
  TapQuest(Tracked(visitElsewhere));
  ASSERT_TRUE(InTime([] { return IsShown("UI_Conversation2"); }));
  Back();
  ASSERT_TRUE(InTime([] { return Tracked(visitElsewhere)->Proceeding; }));
  // Talking to the giver has started the visit but not completed it, so the window in which a
  // quest is handed in must stay closed as well.
  EXPECT_FALSE(Tracked(visitElsewhere)->Complete);
  EXPECT_FALSE(UI_WorldQuest_Info::instance->IsQuestInfo);
}

TEST_F(QuestRoad, ATapTakesAQuestFromAfarAndTheHeroWalks) {
  constexpr std::int32_t before = 11101, wayPoint = 11102;
  practice::Hero& hero = Newbie().player->Leader();
  for (const std::int32_t done : {before, lastLesson, fightsAlone}) practice::FinishQuests(hero, done);
  hero.totalExp = practice::ExpOfLevel(7);
  Guide().Refresh_LocalPlayerLevel(7);
  Guide().Request_QuestInfo();
  ASSERT_TRUE(InTime([] { return Tracked(wayPoint) != nullptr; }));
  TapQuest(Tracked(wayPoint));
  // He is in the same town but not beside the elder. The quest is taken without a talk, and the
  // walk leads straight to the way point.
  EXPECT_TRUE(InTime([] { return Tracked(wayPoint)->Proceeding && TownHero()->IsNavigation(); }));
  EXPECT_FALSE(IsShown("UI_Conversation2"));
}

TEST_F(QuestRoad, AWayPointThatAWindowHasHiddenIsFoundByATap) {
  constexpr std::int32_t before = 11101, wayPoint = 11102;
  practice::Hero& hero = Newbie().player->Leader();
  for (const std::int32_t done : {before, lastLesson, fightsAlone}) practice::FinishQuests(hero, done);
  hero.totalExp = practice::ExpOfLevel(7);
  practice::SendRegionWarp(server.world, Newbie(), meadow, {90, 103});
  ASSERT_TRUE(InTime([] { return FieldHero() && Tracked(wayPoint); }));
  Guide().Request_QuestProgress(wayPoint, elder, true);
  ASSERT_TRUE(InTime([] { return Tracked(wayPoint)->Proceeding; }));
  TapQuest(Tracked(wayPoint));
  ASSERT_TRUE(InTime([] { return FieldHero()->IsNavigation(); }));
  // The page stops the walk shortly before its goal, and the way point isn't reached while it is
  // open. The tap after it closes has to find the way point again rather than count as a tap that
  // stops the hero.
  Open(Page::Bag);
  ASSERT_TRUE(InTime([] { return !FieldHero()->IsNavigation(); }));
  Wait(1);
  EXPECT_FALSE(Tracked(wayPoint)->Complete);
  Back();
  TapQuest(Tracked(wayPoint));
  EXPECT_TRUE(InTime([] { return Tracked(wayPoint)->Complete; }));
  EXPECT_TRUE(IsOpen(Page::WayPoints));
}

TEST_F(QuestRoad, WhoTakesAQuestWhereItBeginsSetsOutForIt) {
  constexpr std::int32_t stage = 11116, hunt = 11007;
  practice::Hero& hero = Newbie().player->Leader();
  hero.totalExp = practice::ExpOfLevel(14);
  practice::FinishQuests(hero, stage);
  const TableDataQuestMMO& row = *TableManager::instance->tableDataQuestMMO.GetData(hunt);
  // The portal of the giver's place serves as a signpost here: the hero is put where it ends, so
  // he stands beside the one who gives the hunt.
  const auto* portal = TableManager::instance->tableDataPortal.GetData(row.ready_npc_portalID);
  practice::SendRegionWarp(server.world, Newbie(), portal->arrival_region,
                           {portal->endPos.x, portal->endPos.z});
  ASSERT_TRUE(InTime([] { return FieldHero() && Tracked(hunt); }));
  Wait(1);
  TapQuest(Tracked(hunt));
  ASSERT_TRUE(InTime([] { return IsShown("UI_Conversation2"); })) << "who gives it says why";
  Back();
  ASSERT_TRUE(InTime([] { return Tracked(hunt)->Proceeding; }));
  EXPECT_TRUE(InTime([] { return FieldHero()->IsNavigation(); }));
}

TEST_F(QuestRoad, WhoIsSentElsewhereAfterATalkIsNeitherTaughtNorTurnedRound) {
  // Taken before the hero is led to the elder, so it is a place away from him and the walk back
  // takes a while.
  const Vec3 goal = TownHero()->Object().Position();
  ASSERT_NO_FATAL_FAILURE(TakeTaughtQuest());
  Wait(1);
  // The walk comes from somewhere other than the quest. It has to win over the lesson that was
  // about to begin, and the quest's own walk must not turn him round either.
  ASSERT_TRUE(Guide().Call_PathFind({goal, std::string(ActiveScene())}));
  ASSERT_TRUE(InTime([] { return TownHero()->IsNavigation(); }));
  EXPECT_FALSE(Within(30, TutorialManager::IsRunning));
  EXPECT_EQ(Current(), -1);
}

TEST_F(QuestRoad, WhoOpensAWindowAfterATalkIsTaughtOnceHeHasClosedIt) {
  ASSERT_NO_FATAL_FAILURE(TakeTaughtQuest());
  // The page opens between the talk and its lesson. The lesson may not cover it and may not be
  // forgotten: nothing for twelve seconds, then it starts after the page has closed.
  Open(Page::Titles);
  EXPECT_FALSE(Within(12, TutorialManager::IsRunning));
  CloseUIAll();
  EXPECT_TRUE(Within(12, TutorialManager::IsRunning));
}

TEST_F(QuestRoad, AQuestThatOnlyThePlayerCanDoHoldsNobodyBack) {
  constexpr std::int32_t usesScroll = 11012, lessonOnScrolls = 213;
  practice::Hero& hero = Newbie().player->Leader();
  for (const std::int32_t done : {lastLesson, fightsAlone}) practice::FinishQuests(hero, done);
  hero.totalExp = practice::ExpOfLevel(11);
  Guide().Refresh_LocalPlayerLevel(11);
  Guide().Request_QuestInfo();
  ASSERT_TRUE(InTime([] { return Tracked(usesScroll) != nullptr; }));
  // Without this mark a lesson would run first and keep the quest current for a reason that isn't
  // tested here.
  TutorialManager::instance->SetTutorialComplete(lessonOnScrolls); // the player's first hero has learnt it
  GameOption::instance->isAutoQuestProcess = true;
  ThisHero().Of<Errands>().GoOn(QuestRepeatType::MISSION_SUB);
  ASSERT_TRUE(Within(30, [] { return IsShown("UI_Conversation2"); }));
  Back();
  ASSERT_TRUE(InTime([] { return Tracked(usesScroll)->Proceeding; }));
  ASSERT_EQ(Current(), usesScroll);
  // Only the player can use the scroll. A hero who kept this quest as his current one would stand
  // there for good, so he has to take up another one.
  EXPECT_TRUE(Within(30, [] { return Current() != usesScroll; }));
}

TEST_F(QuestRoad, WhoTakesAQuestFromAfarHuntsWhereItSendsHim) {
  constexpr std::int32_t stage = 11116, hunt = 11007;
  practice::Hero& hero = Newbie().player->Leader();
  hero.totalExp = practice::ExpOfLevel(14);
  practice::FinishQuests(hero, stage);
  const TableDataQuestMMO& row = *TableManager::instance->tableDataQuestMMO.GetData(hunt);
  const auto* ground = TableManager::instance->tableDataPortal.GetData(row.progress_npc_portalID);
  // He starts in the region from which the hunting ground's portal departs, so no talk or teleport
  // is needed and he can go straight there.
  practice::SendRegionWarp(server.world, Newbie(), ground->departure_region, {125, 100});
  ASSERT_TRUE(InTime([] { return FieldHero() && Tracked(hunt); }));
  Wait(1);
  TapQuest(Tracked(hunt));
  ASSERT_TRUE(Within(60, [] { return FieldHero()->IsAuto(); }));
  // Being on automatic hunting isn't enough: he has to fight near the middle of the right ground
  // and not at the first monster on his way.
  EXPECT_LT(glm::distance(FieldHero()->Object().Position(), ground->startPos),
            30); // the hunting ground has a radius of 56
  // The second tap on the same quest stops him, and the tooltip tells the player that it was the
  // tap that did it.
  TapQuest(Tracked(hunt));
  EXPECT_FALSE(FieldHero()->IsAuto());
  Frame(2);
  EXPECT_TRUE(TextAt("UI_Tooltip").ends_with(Text("IDS_Quest_Walk_Stopped")));
}

TEST_F(QuestRoad, NobodyTravelsToTheElderForAHuntThatIsNear) {
  constexpr std::int32_t story = 11113, wolves = 11004;
  practice::Hero& hero = Newbie().player->Leader();
  hero.totalExp = practice::ExpOfLevel(9);
  practice::FinishQuests(hero, story);
  practice::SendRegionWarp(server.world, Newbie(), meadow, {100, 100});
  ASSERT_TRUE(InTime([] { return FieldHero() && Tracked(wolves); }));
  Wait(1);
  TapQuest(Tracked(wolves));
  // The wolves are near the meadow and the elder is far away. Accepting must work from here, after
  // which he hunts within a minute.
  EXPECT_TRUE(Within(60, [] { return FieldHero() && FieldHero()->IsAuto(); }));
}

TEST_F(QuestRoad, AWarpElsewhereCallsOffTheWalkForAQuest) {
  Tap("Quest/ScrollView/0");
  const std::int32_t there = TableManager::instance->tableDataQuestMMO.GetData(visit)->WorldMapTargetID;
  // A warp to the quest's own map serves the walk and keeps it. Any other map, here simply the
  // next number, means that the player has other plans, so the quest is dropped.
  PrepareGuideForWarp(there);
  EXPECT_EQ(Current(), visit);
  PrepareGuideForWarp(there + 1);
  EXPECT_EQ(Current(), -1);
}

TEST_F(QuestRoad, ARefusedWarpLetsTheHeroWalkOn) {
  constexpr std::int32_t wolves = 1003;
  Tap("Quest/ScrollView/0");
  server.world.Misbehave({practice::Fault::Kind::denied, "LOBBY_CM_MAP_DIRECTMOVE"});
  // The warp leads away from the quest, so it would call the walk off. As the server refuses it,
  // the hero hasn't gone anywhere, and the walk must still be there after the message.
  WarpToMapPoint(wolves);
  ASSERT_TRUE(InTime([] { return IsShown("UI_Tooltip"); }));
  EXPECT_EQ(Current(), visit);
  EXPECT_TRUE(TownGame::Hero()->IsNavigation());
}

TEST_F(QuestRoad, ALessonInWhatThePlayerKnowsIsOnlyHandedIn) {
  constexpr std::int32_t before = 11014, potions = 11016;
  practice::Hero& hero = Newbie().player->Leader();
  hero.totalExp = practice::ExpOfLevel(7);
  for (const std::int32_t done : {visit, before, fightsAlone}) practice::FinishQuests(hero, done);
  // The server notes that the player can already buy potions, so the lesson's quest arrives as
  // complete and needs handing in only.
  practice::NeedsNoLesson(hero, practice::Lesson::BuyPotion);
  practice::SendRegionWarp(server.world, Newbie(), 2001, {145, 48});
  ASSERT_TRUE(InTime([] { return FieldHero() && Tracked(potions); }));
  EXPECT_TRUE(Tracked(potions)->Complete);
  // Region 2001 has monsters, so he isn't to be stopped by a window there. In the town the quest
  // is then completed without a lesson and without its window.
  Wait(3);
  EXPECT_FALSE(UI_WorldQuest_Info::instance->IsQuestInfo) << "among monsters";
  practice::SendRegionWarp(server.world, Newbie(), townRegion, {100, 100});
  EXPECT_TRUE(InTime([] { return TownGame::Hero() && Guide().IsCompleteQuest(potions); }));
  EXPECT_FALSE(TutorialManager::IsRunning() || UI_WorldQuest_Info::instance->IsQuestInfo);
}

TEST_F(QuestRoad, WhoOpensAWindowNeedsNoLessonThatShowsIt) {
  constexpr std::int32_t monsterBook = 11024, titles = 11025;
  practice::Hero& hero = Newbie().player->Leader();
  for (const std::int32_t done : {visit, fightsAlone}) practice::FinishQuests(hero, done);
  // Each round finishes the lesson before it, so the one under test is the next in the chain. The
  // last lesson is itself the second case, which is why it isn't finished in advance here.
  for (const auto& [page, lesson, before, level] :
       {std::tuple(Page::Titles, titles, monsterBook, 28), {Page::Journal, lastLesson, titles, 29}}) {
    SCOPED_TRACE(lesson);
    practice::FinishQuests(hero, before);
    hero.totalExp = practice::ExpOfLevel(level);
    Guide().Refresh_LocalPlayerLevel(level);
    Guide().Request_QuestInfo();
    ASSERT_TRUE(InTime([lesson] { return Tracked(lesson) != nullptr; }));
    Open(page);
    EXPECT_TRUE(Within(10, [lesson] { return IsLearnt(lesson); }));
    CloseUIAll();
  }
}

TEST_F(QuestRoad, OnlyPuttingASkillOnAButtonEndsTheLessonOnIt) {
  constexpr std::int32_t placesSkill = 11013, before = 11018, level = 12;
  practice::Hero& hero = Newbie().player->Leader();
  for (const std::int32_t done : {visit, fightsAlone, before}) practice::FinishQuests(hero, done);
  hero.totalExp = practice::ExpOfLevel(level);
  Guide().Refresh_LocalPlayerLevel(level);
  Frame(3);
  // Sends the complete arrangement of buttons, as the window for skills does, and gives the server
  // a few frames to store it.
  const auto arrange = [](const practice::Skills::Buttons& buttons) {
    Request_Skill_Change change(WorldMap_CM_Protocol::CM_SKILL_CHANGE);
    change.m_nSelectSkill = buttons;
    SendRequest(change);
    Frame(3);
  };
  const practice::Skills::Buttons all = hero.skills.Chosen();
  practice::Skills::Buttons fewer = all;
  // Empties the first button. That is also a change of skills, but it puts none on a button, so
  // the lesson must stay open until the full arrangement is sent again.
  fewer[0] = 0;
  arrange(fewer);
  // If the server had refused the arrangement, sending the full one would change nothing and the
  // rest of the test would be meaningless.
  ASSERT_EQ(hero.skills.Chosen(), fewer);
  Guide().Request_QuestInfo();
  ASSERT_TRUE(InTime([] { return Tracked(placesSkill) != nullptr; }));
  EXPECT_FALSE(Tracked(placesSkill)->Complete);
  arrange(all);
  EXPECT_TRUE(Within(10, [] { return IsLearnt(placesSkill); }));
}

// The parameter says how the lesson begins: by itself as soon as the hero hunts, or by the
// player's tap on its row in the middle of the hunt.
class LessonInHunt : public QuestRoad, public testing::WithParamInterface<bool> {};
INSTANTIATE_TEST_SUITE_P(ByTap, LessonInHunt, testing::Bool());

TEST_P(LessonInHunt, AutoIsTaughtByTwoTouchesAndTheHuntForTheQuestGoesOn) {
  practice::Hero& hero = Newbie().player->Leader();
  practice::FinishQuests(hero, visit);
  hero.totalExp = practice::ExpOfLevel(5);
  Guide().Refresh_LocalPlayerLevel(5);
  Guide().Request_QuestInfo();
  ASSERT_TRUE(InTime([] { return Tracked(fightsAlone) && Tracked(slimes); }));
  Wait(3);
  EXPECT_FALSE(TutorialManager::IsRunning()) << "there is nobody in the town";
  const bool isTapped = GetParam();
  if (isTapped) ThisHero().Of<LessonPace>().nextAt = RealTime() + 1000; // or the lesson begins too early
  TapQuest(Tracked(slimes));
  if (isTapped) {
    ASSERT_TRUE(Within(120, [] { return FieldHero() && FieldHero()->IsAuto(); }));
    UI_WorldQuest_Slot::Tap(Tracked(fightsAlone));
  }
  ASSERT_TRUE(Within(120, [] { return FieldHero() && TutorialManager::IsRunning(); }));
  // The same button is touched twice, once for each step. The pause after the touch lets the
  // lesson move on, so that the second round doesn't find the first step's target again.
  for (int touch = 0; touch < 2; ++touch) {
    ASSERT_TRUE(Within(40, [] {
      const auto step = FindInScene<TouchStep>();
      return step && step->Target();
    }));
    Wait(0.5);
    Tap("UI_InGameAction/Auto");
    Wait(1.5);
  }
  EXPECT_TRUE(Within(40, [] { return !TutorialManager::IsRunning() && Tracked(fightsAlone)->Complete; }));
  Frame(3);
  EXPECT_TRUE(FieldHero()->IsAuto());
  EXPECT_EQ(Current(), slimes) << "the hunt goes on";
  // The touches were the lesson's and not the player's wish. If they counted as his, the hunt
  // would ignore the full quest, as in OnlyThePlayerEndsTheAutoThatHeHasSwitchedOn.
  EXPECT_FALSE(FieldHero()->IsOnPlayersAuto()) << "he would hunt on past the quest's end";
}

TEST_F(QuestRoad, AHuntOnAutoCountsWithoutItsLessonWhichNeedsMonsters) {
  practice::Hero& hero = Newbie().player->Leader();
  practice::FinishQuests(hero, visit);
  hero.totalExp = practice::ExpOfLevel(5);
  Guide().Refresh_LocalPlayerLevel(5);
  Guide().Request_QuestInfo();
  ASSERT_TRUE(InTime([] { return Tracked(fightsAlone) && Tracked(slimes); }));
  UI_WorldQuest_Slot::Tap(Tracked(fightsAlone));
  Wait(1);
  EXPECT_FALSE(TutorialManager::IsRunning()) << "there is nobody in the town";
  EXPECT_EQ(TextAt("UI_Tooltip"), Text("IDS_Quest_TaughtInHunt"));
  ThisHero().Of<LessonPace>() = {.nextAt = RealTime() + 1000}; // otherwise the next hunt would begin with it
  // If he is already on his way, a tap on the followed quest would stop him, so it is only made
  // when he stands.
  if (!TownGame::Hero()->IsNavigation()) TapQuest(Tracked(slimes));
  // The walk to the meadow and the hunt take long, hence the four minutes. The hunt itself teaches
  // what the lesson would have shown, so it completes without ever running.
  EXPECT_TRUE(Within(240, [] { return IsLearnt(fightsAlone); }));
  EXPECT_FALSE(TutorialManager::IsRunning());
}

TEST_F(QuestRoad, AfterALessonOnAutoFarFromTheHuntTheHeroGoesThereAndHunts) {
  practice::Hero& hero = Newbie().player->Leader();
  practice::FinishQuests(hero, visit);
  hero.totalExp = practice::ExpOfLevel(5);
  practice::SendRegionWarp(server.world, Newbie(), meadow, {100, 100});
  ASSERT_TRUE(Arrives());
  ASSERT_TRUE(InTime([] { return Tracked(fightsAlone) && Tracked(slimes); }));
  // Puts the lesson off far enough that it can't begin by itself; it has to start by the tap while
  // the hero is still on his way.
  ThisHero().Of<LessonPace>().nextAt = RealTime() + 1000;
  TapQuest(Tracked(slimes));
  ASSERT_TRUE(InTime([] { return Current() == slimes && Tracked(slimes)->Proceeding; }));
  const Vec3 start = Hero()->Object().Position();
  UI_WorldQuest_Slot::Tap(Tracked(fightsAlone));
  ASSERT_TRUE(Within(40, TutorialManager::IsRunning));
  TutorialManager::instance->TutorialCriticalExit();
  EXPECT_TRUE(Within(120, [] { return Hero()->IsAuto() && Current() == slimes; }));
  // He must have travelled on after the lesson. Without this check a hunt at the very place where
  // the lesson stopped him would pass, too.
  EXPECT_GT(glm::distance(start, Hero()->Object().Position()), 10);
}

TEST_F(QuestRoad, AfterALessonOnAutoTheHeroGathersOn) {
  constexpr std::int32_t herbs = 11101;
  practice::Hero& hero = Newbie().player->Leader();
  practice::FinishQuests(hero, boars);
  hero.totalExp = practice::ExpOfLevel(6);
  practice::SendRegionWarp(server.world, Newbie(), meadow, {100, 100});
  ASSERT_TRUE(Arrives());
  ASSERT_TRUE(InTime([] { return Tracked(fightsAlone) && Tracked(herbs); }));
  ThisHero().Of<LessonPace>().nextAt = RealTime() + 1000;
  TapQuest(Tracked(herbs));
  // Gathering runs on the same automatic mode as hunting, and the lesson on it takes that mode
  // over for a while.
  ASSERT_TRUE(Within(90, [] { return Hero()->IsAutoMode(); }));
  UI_WorldQuest_Slot::Tap(Tracked(fightsAlone));
  ASSERT_TRUE(Within(40, TutorialManager::IsRunning));
  TutorialManager::instance->TutorialCriticalExit();
  // Only the completed quest proves that he gathers again: an automatic mode that had turned into
  // hunting would never finish the herbs.
  EXPECT_TRUE(Within(240, [] { return Tracked(herbs)->Complete; }));
}

TEST_F(QuestRoad, AHuntThatPaysNoMoreAndARaidEndAutoAndAreHandedIn) {
  practice::Hero& hero = Newbie().player->Leader();
  hero.totalExp = practice::ExpOfLevel(25);
  for (const auto& [before, quest] :
       {std::pair(11120, 11108),
        {eQuestIdTutorial::USE_SKILL_SPECIAL, eQuestIdTutorial::BEIGGNER_BOSS_RAID}}) {
    SCOPED_TRACE(quest);
    practice::FinishQuests(hero, before);
    practice::SendRegionWarp(server.world, Newbie(), hill, {100, 100});
    ASSERT_TRUE(InTime([id = quest] { return Hero() && Tracked(id); }));
    Guide().Request_QuestProgress(quest, elder, true);
    ASSERT_TRUE(InTime([id = quest] { return Tracked(id)->Proceeding; }));
    // The quest is made the current one before the hunt starts, so the hunt belongs to it and may
    // be ended by it.
    UserInfo::instance().SetCurrentQuestID(quest);
    Hero()->AutoStart(QuestTitleType::BATTLE, 0);
    // Fulfils the quest in one go. The first is a hunt without a growing reward, the second a
    // raid; in both, more fighting would bring nothing, so he stops and walks to hand in.
    practice::CountFor(server.world, *Newbie().player, quest);
    EXPECT_TRUE(Within(10, [] { return !Hero()->IsAuto() && Hero()->IsNavigation(); }));
    EXPECT_EQ(Current(), quest);
  }
}

TEST_F(QuestRoad, ALevelTellsWhatItAndThoseBeforeItUnlockAndLeadsThere) {
  GameOption::instance->isAutoQuestProcess = true;
  // Skips several levels; the fifth one unlocks something.
  practice::GiveExp(server.world, Newbie(), practice::ExpOfLevel(6));
  ASSERT_TRUE(InTime([] { return IsShown("UI_PanelUnLock"); }));
  Wait(2);
  // The walk has to be under way before the panel's button is tapped, since the test is about
  // resuming it.
  TapQuest(Tracked(visit));
  ASSERT_TRUE(InTime([] { return TownGame::Hero()->IsNavigation(); }));
  Tap("UI_PanelUnLock/Frame/SpriteFrame/GoButton");
  Wait(1);
  EXPECT_TRUE(IsShown("Panel_Dungeon"));
  // The page that the button opens pauses the walk but keeps the quest, so closing the page and
  // the menu is enough to continue.
  EXPECT_FALSE(TownGame::Hero()->IsNavigation());
  Back();
  Wait(1);
  Back(); // closes the menu
  EXPECT_TRUE(InTime([] { return TownGame::Hero()->IsNavigation(); })) << "he continues with his quest";
}

TEST_F(QuestRoad, ALevelGainedRightAfterAQuestsStays) {
  Guide().Request_QuestProgress(visit, elder, true);
  Wait(1);
  practice::CountDeed(server.world, *Newbie().player, QuestTitleType::MEET, elder);
  Wait(1);
  Guide().Request_QuestComplete(visit, elder);
  ASSERT_TRUE(InTime([] { return UserInfo::instance().GetLevel() == 2; }));
  // The second level arrives while the reward for the first is still being shown. The label must
  // end at 3: a late display of the quest's level would set it back to 2.
  ASSERT_TRUE(practice::RunDebugCommand(server.world, "level"));
  Wait(5);
  EXPECT_EQ(UI_UserInfo_mmo::instance->Object().Find("Info/Character/lbl_level")->Get<Label>()->Text(), "3");
}

TEST_F(QuestRoad, AScrollsQuestIsFollowedFromBelowTheViewAndForgottenWhenItIsGivenUp) {
  practice::Hero& hero = Newbie().player->Leader();
  hero.totalExp = practice::ExpOfLevel(14);
  practice::Give(server.world, Newbie(), {practice::ItemAmount(55211124)});
  Frame(3);
  ASSERT_TRUE(UseItem(55211124));
  ASSERT_TRUE(InTime([] { return Guide().IsContainQuest(scrollQuest); }));
  Guide().Refresh_LocalPlayerLevel(14);
  ASSERT_TRUE(Tracked(scrollQuest));
  const auto tracker = UI_WorldQuest_Manager::instance;
  // The quest has no row of its own in the visible part of the list. ExecuteQuestSlot therefore
  // has to work from the id and can't rely on a row being there.
  ASSERT_FALSE(tracker->RowOf(scrollQuest));
  tracker->ExecuteQuestSlot(scrollQuest);
  EXPECT_EQ(Current(), scrollQuest);
  ASSERT_TRUE(InTime([] { return TownGame::Hero()->IsNavigation(); }));
  QuestGuideManager::Request_QuestScroll_GiveUp(scrollQuest);
  ASSERT_TRUE(InTime([] { return !Tracked(scrollQuest); }));
  // Giving up has to clear all traces: the current quest, the walk and the guide's entry.
  // Otherwise he would go on towards a quest that no longer exists.
  EXPECT_EQ(Current(), -1);
  EXPECT_FALSE(TownGame::Hero()->IsNavigation());
  EXPECT_FALSE(Guide().IsContainQuest(scrollQuest));
}

TEST_F(QuestRoad, WhoHasSeveralQuestsGivesTheOneThatWasTapped) {
  constexpr std::int32_t boars = 11003, trick = eQuestIdTutorial::USE_SKILL_THRICE;
  practice::Hero& hero = Newbie().player->Leader();
  hero.totalExp = practice::ExpOfLevel(5);
  practice::FinishQuests(hero, slimes);
  Guide().Refresh_LocalPlayerLevel(5);
  Guide().Request_QuestInfo();
  ASSERT_TRUE(InTime([] { return Tracked(boars) && Tracked(trick); }));
  // The elder has two quests ready, and the main one would come first by order. Only the tapped
  // one may be accepted, and the other has to stay untouched.
  TapQuest(Tracked(trick));
  ASSERT_TRUE(InTime([] { return Tracked(trick)->Proceeding; }));
  EXPECT_FALSE(Tracked(boars)->Proceeding);

  // While he walks to one place, he turns to the other one if the player taps it.
  ASSERT_TRUE(InTime([] { return TownGame::Hero()->IsNavigation(); }));
  TapQuest(Tracked(boars));
  EXPECT_TRUE(InTime([] { return Tracked(boars)->Proceeding && Current() == boars; }));
}

TEST_F(QuestRoad, TheSmithTeachesAboutWeaponsAndPaysForIt) {
  using namespace eQuestIdTutorial;
  practice::Hero& hero = Newbie().player->Leader();
  hero.totalExp = practice::ExpOfLevel(15);
  practice::FinishQuests(hero, EQUIP_POTION);
  Guide().Refresh_LocalPlayerLevel(15);
  Guide().Request_QuestInfo();
  // The search result is used without a check, so the hero has to carry a weapon in his bag, as a
  // newcomer does here.
  const auto weapon = std::ranges::find_if(hero.bag.pieces, [](const auto& piece) {
    return ItemKind{piece.second.equipType} == ItemKind::WEAPON;
  });
  const auto whetting = practice::Give(server.world, Newbie(),
                                       {practice::ItemAmount(11001002), practice::ItemAmount(41001001, 3),
                                        practice::ItemAmount(WealthType::Gold, 10'000)});
  GameItem::instance->AddInventoryItemData(whetting.pieces);
  Request_Inven_Equip_LevelUp feed(WorldMap_CM_Protocol::CM_INVEN_EQUIP_LEVELUP);
  feed.itemDBIndex = weapon->first;
  feed.resourceItems = {whetting.pieces[0].uniqueID};
  Request_Inven_Equip_Upgrade combine(WorldMap_CM_Protocol::CM_INVEN_EQUIP_UPGRADE);
  combine.info.item_DB_index = weapon->first;

  // Pairs each lesson with the request that fulfils it. Only pointers are kept, so both requests
  // must live until the loop is over.
  const std::pair<std::int32_t, RequestPacket*> lessons[] = {{WEAPON_LEVEL_UP, &feed},
                                                             {WEAPON_COMBINE, &combine}};
  for (const auto& [id, deed] : lessons) {
    SCOPED_TRACE(id);
    ASSERT_TRUE(InTime([id] { return Tracked(id) != nullptr; }));
    UserInfo::instance().SetCurrentQuestID(-1);
    TapQuest(Tracked(id)); // the hero goes to the smith, who talks and then starts a lesson
    ASSERT_TRUE(InTime([] { return IsShown("UI_Conversation2"); }));
    EXPECT_EQ(TextAt("UI_Conversation2/LeftSpeaker/Label"), "Tobin");
    Back();
    ASSERT_TRUE(InTime([] { return IsShown("btn_TutorialSkip"); }));
    Wait(1.1); // a tap right after a change on the screen is ignored
    Tap("btn_TutorialSkip");
    ASSERT_TRUE(InTime([id] { return !TutorialManager::IsRunning() && Tracked(id)->Proceeding; }));
    // Skipping the lesson leaves its quest Proceeding but not complete. The deed is sent directly,
    // without the smith's window.
    SendRequest(*deed);
    ASSERT_TRUE(InTime([id] { return Tracked(id)->Complete; }));
    TapQuest(Tracked(id)); // back to the smith
    ASSERT_TRUE(InTime([] { return IsShown("UI_Conversation2"); }));
    EXPECT_EQ(TextAt("UI_Conversation2/LeftSpeaker/Label"), "Tobin");
    CommonMethod::CreateEventClosePopupConversation();
    // The server finishes the quest without the window for the reward, which brings the next
    // lesson. The weapon is raised to level 10 before the combining that uses the same weapon.
    practice::FinishQuests(hero, id);
    weapon->second.level = 10;
    Guide().Request_QuestInfo();
  }
}

TEST_F(QuestRoad, AQuestBringsWhatItsLessonUsesUp) {
  constexpr std::int32_t raisesSkill = 11021, enchants = eQuestIdTutorial::WEAPON_ENCHANT;
  constexpr std::int32_t spiritDust = 52001004, enchantScroll = 53001001;
  PlayInKw();
  practice::Hero& hero = Newbie().player->Leader();
  hero.totalExp = practice::ExpOfLevel(15);
  practice::FinishQuests(hero, eQuestIdTutorial::WEAPON_COMBINE);
  for (const auto& [quest, item] : {std::pair(raisesSkill, spiritDust), {enchants, enchantScroll}}) {
    SCOPED_TRACE(quest);
    // Removes whatever the hero already has of the item by adding the negative count. The quest
    // must then bring exactly 1; any rest would hide whether it did.
    hero.bag.AddToStack(item, -static_cast<int>(hero.bag.Count(item)));
    Guide().Request_QuestProgress(quest, 0, true);
    EXPECT_TRUE(InTime([&, item = item] { return hero.bag.Count(item) == 1; }));
  }
}

TEST_F(QuestRoad, WhoCarriesSomethingBetterIsTaughtToWearIt) {
  constexpr std::int32_t before = 11101, wayPoint = 11102, cloak = 16011001;
  practice::Hero& hero = Newbie().player->Leader();
  hero.totalExp = practice::ExpOfLevel(7);
  practice::FinishQuests(hero, before);
  Guide().Refresh_LocalPlayerLevel(7);
  Guide().Request_QuestInfo();
  const auto gains = practice::Give(server.world, Newbie(), {practice::ItemAmount(cloak)});
  GameItem::instance->AddInventoryItemData(gains.pieces);
  ASSERT_TRUE(InTime([] { return Tracked(wayPoint) != nullptr; }));
  TapQuest(Tracked(wayPoint));
  ASSERT_TRUE(InTime([] { return IsShown("btn_TutorialSkip"); }));
  // The lesson leads to the armour page and then to the button that puts on the best pieces. As
  // with the other lessons, each tap waits until its step has found a target.
  for (const char* button : {"UI_Shortcut_MMO/Frame/btn_Armor", "Btn_AutoEquip"}) {
    ASSERT_TRUE(Within(30, [] { // first the lesson talks
      const auto step = FindInScene<TouchStep>();
      return step && step->Target();
    })) << button;
    Wait(0.5);
    Tap(button);
  }
  EXPECT_TRUE(InTime([] { return !TutorialManager::IsRunning(); }));
  Confirm(); // agrees that the item gets bound
  EXPECT_TRUE(InTime([&] {
    // The piece is searched by its slot and can be missing while the server's answer is on its
    // way, so it is tested before its id is compared.
    const auto worn = UserInfo::instance().GetEquipItem_PartsType(static_cast<int>(ItemKind::CLOAK));
    return worn && worn->ItemID == cloak;
  }));
}

TEST_F(QuestRoad, InKwNothingIsAskedForThatNoButtonDoes) {
  using namespace eQuestIdTutorial;
  constexpr std::int32_t stats = 11014, beforeStats = 11021, potions = 11016;
  PlayInKw();
  practice::Hero& hero = Newbie().player->Leader();
  hero.totalExp = practice::ExpOfLevel(16);
  for (const std::int32_t done : {beforeStats, USE_SKILL_THRICE}) practice::FinishQuests(hero, done);
  Guide().Refresh_LocalPlayerLevel(16);
  Guide().Request_QuestInfo();
  ASSERT_TRUE(InTime([] { return Tracked(potions) && Tracked(USE_SKILL_SPECIAL); }));
  // The first two ask for skills and the third for placing points, for which this edition has no
  // button. They must be left out without blocking the chain, since potions and USE_SKILL_SPECIAL
  // are listed already.
  for (const std::int32_t passed : {USE_SKILL_CHARGE, USE_SKILL_DEMON, stats}) {
    EXPECT_FALSE(Tracked(passed)) << passed;
    const auto* row = TableManager::instance->tableDataQuestMMO.GetData(passed);
    // As the passed quests are never handed in, nobody receives their reward there. A piece of
    // equipment among them would be lost to the hero.
    EXPECT_NE(ProductType{row->reward1_type}, ProductType::Equip) << passed << " pays nobody there";
  }
  EXPECT_GT(practice::PlacedStatPoints(hero), 0);
  // The points that a player places elsewhere are placed for him here: all that he has earned are
  // used, and none is left over for a button that doesn't exist.
  EXPECT_EQ(practice::PlacedStatPoints(hero), practice::EarnedStatPoints(hero));
  EXPECT_EQ(UserInfo::instance().GetCurrentCharacterStatus().StatPoint, 0);
}

} // namespace
