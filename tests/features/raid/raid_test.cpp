/*
 * Plays raids from the gate to the way home, with a client and a practice server in one process.
 * The tests act through the client's windows, change the server's world directly where play would
 * take too long, and then wait until the other side has followed. RaidTest holds the common path:
 * a board is opened, the hall entered, the cut scene skipped, the king called and struck.
 * CalledAway breaks that run off at different points, and GuildRaidTest starts from a guild's
 * lobby instead. State is read from both sides, so a check on the client needs frames to pass
 * after a change on the server.
 */
#include <gmock/gmock.h>

#include "combat/cutscenes/cut_scene_manager.h"
#include "engine/widgets/choice_list.h"
#include "engine/widgets/label.h"
#include "features/quest/guide_ways.h"
#include "features/quest/windows/ui_grade_guide.h"
#include "features/raid/ui_dungeon_sign_board.h"
#include "features/raid/ui_guild_raid_list.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "hud/ui_joystick.h"
#include "kit/field_game.h"
#include "kit/look.h"
#include "kit/reconnect.h"
#include "kit/window_game.h"
#include "net/send_request.h"
#include "player/items/game_item.h"
#include "player/social/guild_raids.h"
#include "player/stats/number_texts.h"
#include "practice/field/buffs.h"
#include "practice/field/damage.h"
#include "practice/field/gadgets.h"
#include "practice/field/monsters.h"
#include "practice/guilds/guilds.h"
#include "practice/raids/gates.h"
#include "practice/shared_tables.h"
#include "practice/world/bots/companions.h"
#include "practice/world/debug_commands.h"
#include "practice/world/hero/hero_load.h"
#include "practice/world/party/party.h"
#include "practice/world/travel/travel.h"
#include "protocol/field/combat.h"
#include "protocol/field/field_dungeons.h"
#include "protocol/guild/guild_raid.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/guide_tables.h"
#include "tables/rows/raid_tables.h"
#include "tables/table_manager.h"
#include "ui/menu/event_delegate.h"
#include "ui/menu/ui_main_category.h"
#include "ui/popups/alerts.h"
#include "world/dungeon/ui_dungeon_manager.h"
#include "world/travel/point_info.h"
#include "world/windows/ui_gadget_action_button.h"
#include "world/windows/ui_world_map.h"

namespace {

using enum WorldMap_SM_Protocol;

// The helpers build on each other: EnterHall uses OpenBoard and BeginRun, and CallKing expects a
// hero who is already in the hall. Strike works on the server and needs an object id from its
// zone.
class RaidTest : public FieldGame {
 public:
  // The first two are gates, as DungeonDialog takes them. The third is a raid, as PowerOf takes it
  // and as the owner's dungeonID shows it after the entry. The two kinds of number can't be
  // exchanged.
  static constexpr std::int32_t hillGate = 107, shoreGate = 121, shoreRaidOfSecondRank = 312;

  // Returns the power that the raid's board advises.
  static std::string PowerOf(std::int32_t raid) {
    // The expected power is read from the table and formatted like the label, so new values in the
    // table don't break the tests.
    return CommonMethod::GetCommaText(
        TableManager::instance->tableDataWorldRaidLocal.GetData(raid)->dungeon_fnt);
  }

  static UI_WorldMap& Hud() { return *UI_WorldMap::instance; }
  static UI_DungeonManager& Window() { return *UI_DungeonManager::instance; }
  // The pad is faded, not switched off, so its alpha is compared. While it is still fading it
  // doesn't count as there.
  static bool HasPad() { return Hud().Object().Find("UI/Common/Bottom_Right")->Get<Widget>()->Alpha() == 1; }
  static bool HasControls() {
    return Hud().Object().Find("_UMJmanager")->Active() && HasPad() && !Hero()->IsObjectDie();
  }

  // Opens the board without a walk to the gate. It is static and takes nothing, so that it can be
  // handed to ExpectGoodLooks as it is.
  static void OpenBoard() {
    Hud().DungeonDialog(hillGate);
    Frame(2);
  }
  // Goes through the hill's gate, whose seal is broken.
  void EnterHall() {
    // A failed ASSERT leaves only the function it stands in. Tests therefore call this one inside
    // ASSERT_NO_FATAL_FAILURE, or they would go on outside the hall.
    ASSERT_TRUE(TravelTo(hill, {100, 184}));
    // This has to come before the tap on the board: at a sealed gate btn_open only closes the
    // board and shows a tooltip.
    practice::RunDebugCommand(server.world, "seal-broken");
    Frame(5);
    OpenBoard();
    Tap("btn_open");
    BeginRun();
  }
  // Expects that the trip has already been asked for, be it by the board or by the guide. It
  // returns when the cut scene is over and the hero can act.
  void BeginRun() {
    ASSERT_TRUE(Arrives());
    ASSERT_EQ(ActiveScene(), "BossRaid_Network");
    ASSERT_TRUE(InTime([] { return IsShown("DungeonInfo"); }));
    const CutSceneManager& opening = *CutSceneManager::instance;
    // First wait for the start of the cut scene. If the key were struck before it plays, there
    // would be nothing to skip, and the next wait could succeed too early.
    ASSERT_TRUE(InTime([&] { return opening.IsPlaying(); }));
    HeadlessGame::Strike(Key::F9);
    ASSERT_TRUE(InTime([&] { return !opening.IsPlaying(); }));
  }
  // Waits until the king stands before the hero.
  std::shared_ptr<practice::ZoneMonster> CallKing() {
    // The hero is moved on both sides, since the client's object and the server's player each have
    // a position of their own. With only one of them moved, client and server would disagree about
    // where he stands.
    Hero()->Object().SetPosition({100, 0, 143});
    server.world.Move(*Client().place, *Client().player, {100, 143}, {0, 1}, practice::MoveKind::Silent);
    std::shared_ptr<practice::ZoneMonster> king;
    InTime([&] {
      const auto found = MonstersIn(Zone(), {{100, 150}, {0, 1}, 1});
      if (!found.empty()) king = found.front();
      // The server's monster alone isn't enough: the window must have its id, too, because later
      // checks read the boss's bar and the window's state.
      return king && Window().boss_object_id == king->objectId;
    });
    // This is null if no monster was found in time, so callers check it before they use it.
    return king;
  }
  void Strike(std::uint32_t target, float damage) {
    auto zone = Zone();
    // The hero is named as the attacker, so the blow counts as his. Callers that want a death
    // repeat the blow until hp is 0 and don't rely on a single one.
    practice::ApplyDamage(zone, target,
                          {.attackerId = Hero()->objectID, .damage = damage, .ignoresDefence = true});
    // The damage is done on the server at once; these frames let the client hear of it.
    Frame(3);
  }
  // Runs `happens` while the connection is down, so that the client doesn't receive it.
  void ComeBackAfter(const std::function<void()>& happens) {
    // The order matters: what happens after the close can reach the client only through what it is
    // told when it reconnects.
    Client().Close();
    happens();
    ASSERT_NO_FATAL_FAILURE(Reconnect());
    Wait(8);
  }
};

TEST_F(RaidTest, TheBoardSaysThatTheGateIsSealedAndOpensTheWayLater) {
  ASSERT_TRUE(TravelTo(hill, {100, 184}));
  Hud().DungeonDialog(hillGate);
  ExpectGoodLooks("RaidDungeon_SignBoard", OpenBoard);
  EXPECT_EQ(TextAt("lb_dungeonName"), "Sealed King");
  Tap("btn_open");
  // The refused tap closes the board, and the reason appears in the tooltip.
  EXPECT_TRUE(InTime([] { return !Hud().GetDungeonSignBoard(); }));
  EXPECT_THAT(TextAt("UI_Tooltip"), testing::HasSubstr("four seal stones"));

  practice::RunDebugCommand(server.world, "seal-broken");
  Frame(5);
  OpenBoard();
  Back();
  EXPECT_FALSE(Hud().GetDungeonSignBoard());
  OpenBoard();
  // The battle state is set on the client's hero. The refusal leaves the board open, which is why
  // the second tap below needs no new OpenBoard.
  Hero()->SetBattleState(true);
  Tap("btn_open");
  EXPECT_EQ(TextAt("UI_Tooltip"), Text("IDS_PK_BattleIng_CantMove"));
  Hero()->SetBattleState(false);
  Tap("btn_open");
  ASSERT_TRUE(Arrives());
  EXPECT_EQ(Owner().dungeonID, 301);
}

TEST_F(RaidTest, TheGuideObeysTheGateAndLeadsToTheKingThreeTimesADay) {
  const auto go = [] {
    Receive_FieldPlayInfo none(SM_PORTAL_FIELDPLAY_INFO);
    // A refused trip leaves the guide open, as the check after the first try shows, so it is
    // opened only if there is none.
    if (!UI_GradeGuideWindow::instance) UI_BossGuide::OpenGradeGuide(none);
    UI_GradeGuideWindow::instance->Set_TabInfoScrollView(1002);
    Frame(2);
    Tap("GuideRow(Clone)/btn_go");
  };
  // An ASSERT in here ends only the lambda. If the question never comes, the test still goes on
  // and fails at a later step.
  const auto agree = [] {
    ASSERT_TRUE(InTime([] { return IsShown("UI_TitlePopup_TwoButton/Frame"); }));
    Confirm();
  };
  go();
  agree();
  EXPECT_TRUE(InTime([] { return TextAt("UI_Tooltip").starts_with("The gate is sealed."); }));
  EXPECT_TRUE(IsShown("GuideRow(Clone)"));

  // The first try was refused at the sealed gate. From here on the way is open, and the trips can
  // be counted.
  practice::RunDebugCommand(server.world, "raid-hour");
  for (int visit = 1; visit <= 3; ++visit) {
    SCOPED_TRACE(visit);
    go();
    agree();
    ASSERT_NO_FATAL_FAILURE(BeginRun());
    const auto king = CallKing();
    ASSERT_TRUE(king);
    // The value is copied before the fight, so that the kill must raise it. The check waits, as
    // the experience may come some frames after the last blow.
    const std::uint64_t exp = Client().player->Leader().totalExp;
    while (king->hp > 0) Strike(king->objectId, 1e8f);
    EXPECT_TRUE(InTime([&] { return Client().player->Leader().totalExp > exp; }));
    // The new scene alone won't do: the next round needs a hero in it.
    ASSERT_TRUE(Within(60, [] { return ActiveScene() == "Level_Mmo01_C" && Hero(); }));
    Wait(2);
  }
  // The fourth try isn't followed by agree(), for the refusal comes as a tooltip in place of the
  // question.
  go();
  EXPECT_TRUE(InTime([] { return TextAt("UI_Tooltip") == Text("IDS_Event_Hall_UseUp"); }));
  ExpectGoodLooks("UI_Tooltip", [] { ShowTooltipText("IDS_Event_Hall_UseUp"); });
}

TEST_F(RaidTest, WhoWalksToTheGateByHimselfSeesItsBoardOnceHisJournalIsClosed) {
  ASSERT_TRUE(TravelTo(hill, {100, 180}));
  // The journal is open before the hero sets out, so he reaches the gate while it covers the
  // field.
  UI_MainCategory::instance->ExecuteEvent(eEventDelegate::QUESTBOOK);
  Hero()->Navgation_Add({.position = {100, 0, 190}, ._ePathTye = PathType::PORTAL_FIELD_DUNGEON});
  // Gives him time for the ten steps from 180 to 190. Without it the check could pass merely
  // because he is still on his way.
  Wait(5);
  EXPECT_FALSE(Hud().GetDungeonSignBoard());
  Back();
  // Nobody calls DungeonDialog here: closing the journal is enough to bring up the board that was
  // held back.
  EXPECT_TRUE(InTime([] { return Hud().GetDungeonSignBoard() != nullptr; }));
}

TEST_F(RaidTest, ARaidIsEnteredAtTheDifficultyThatWasChosen) {
  ASSERT_TRUE(TravelTo(shore, {100, 184}));
  Hud().DungeonDialog(shoreGate);
  ASSERT_TRUE(InTime([] { return IsShown("Group_Difficulty_Select"); }));
  EXPECT_TRUE(TextAt("EnterConditionLabel").ends_with("3 / 3"));
  EXPECT_TRUE(TextAt("lb_limit_time_value").starts_with("01h"));
  const auto difficulty = FindObject("Group_Difficulty_Select")->GetBelow<ChoiceList>();
  // The board follows the choice at once: the power becomes that of the second rank, and the line
  // with the entries, shown for Easy, disappears.
  difficulty->Choose("Normal");
  EXPECT_EQ(TextAt("lb_battlePower_value"), PowerOf(shoreRaidOfSecondRank));
  EXPECT_FALSE(IsShown("EnterConditionLabel"));
  ExpectGoodLooks("RaidDungeon_SignBoard");
  difficulty->Choose("Easy");
  EXPECT_TRUE(IsShown("EnterConditionLabel"));

  // The hardest difficulty needs an item.
  constexpr int slate = 56006001;
  // Takes away exactly as many as the hero has: with 2 in the bag the change is -2. So the test
  // doesn't depend on what he starts with.
  practice::ChangeItems(server.world, Client(), slate, -Client().player->Leader().bag.Count(slate));
  Frame(3);
  difficulty->Choose("Hard");
  Tap("btn_open");
  EXPECT_THAT(TextAt("UI_TitlePopup_OneButton/Frame/SpriteFrame/LabelContent"),
              testing::HasSubstr("Sealed King's Slate"));
  TapWhenShown("UI_TitlePopup_OneButton/Frame/SpriteFrame/ButtonOK");
  // The board is still there after the refusal, so another difficulty can be chosen without
  // opening it again.
  difficulty->Choose("Normal");
  Tap("btn_open");
  ASSERT_TRUE(Arrives());
  EXPECT_EQ(Owner().dungeonID, 312);
  ASSERT_TRUE(InTime([] { return IsShown("DungeonInfo"); }));
  // Two waves of monsters appear before the king. The second one comes as soon as the first one is dead.
  constexpr std::int32_t skeleton = 20010018;
  // The cut scene isn't skipped here but waited for, as this test doesn't go through BeginRun.
  ASSERT_TRUE(InTime([] { return !CutSceneManager::instance->IsPlaying(); }));
  const auto living = [this] { return MonstersIn(Zone(), {{100, 142}, {0, 1}, 30}); };
  for (int wave = 1; wave <= 2; ++wave) {
    // The size must be exactly two. After the first wave it falls to zero and returns to two only
    // when the second one has come.
    ASSERT_TRUE(InTime([&] { return living().size() == 2; })) << wave;
    // living() is asked once, before the first strike, so the deaths during the loop don't change
    // the list it runs over.
    for (const auto& monster : living()) {
      EXPECT_EQ(monster->row.reference_id, skeleton);
      Strike(monster->objectId, 1e8f);
    }
  }
  EXPECT_TRUE(CallKing());
  Wait(1);
  Wait(1);
  Tap("btn_Leave");
  TapWhenShown("UI_Tooltip_TwoButton/SpriteFrame/ButtonOK");
  ASSERT_TRUE(Arrives());
  EXPECT_EQ(Client().place->region, shore);
}

TEST_F(RaidTest, WhoIsAskedAnswersOnHisOwnBoard) {
  ASSERT_TRUE(TravelTo(hill, {100, 184}));
  practice::RunDebugCommand(server.world, "seal-broken");
  const auto companion = Stranger("Ida", {101, 184}, practice::GrownHero);
  // The companion must be in the party first, since the question goes from him to the party's
  // members.
  ASSERT_TRUE(practice::JoinParty(server.world, companion, Client().player));
  Frame(5);
  OpenBoard(); // the party's question closes this board
  const auto& gate = *practice::portalTable->GetData(hillGate);
  // bind_front copies its arguments, hence ref and cref: the callback works on the real world and
  // the real gate. Both outlive it, as one belongs to the server and the other to the table.
  practice::AskPartyToMove(server.world, companion, *Client().place, hillGate,
                           std::bind_front(practice::GoThrough, std::ref(server.world), std::cref(gate)));
  TapWhenShown("UI_TitlePopup_OneButton/Frame/SpriteFrame/ButtonOK");
  EXPECT_TRUE(IsShown("PartyAnswers/Frame"));
  ExpectGoodLooks();
  // The same button that opens the gate on the hero's own board gives his consent on this one.
  Tap("btn_open");
  ASSERT_TRUE(Arrives());
  EXPECT_EQ(ActiveScene(), "BossRaid_Network");
  EXPECT_FALSE(Hud().GetDungeonSignBoard());
}

TEST_F(RaidTest, AMemberSeesTheDifficultyThatWasChosen) {
  constexpr std::int32_t gateOfSecondRank = 123;
  ASSERT_TRUE(TravelTo(shore, {100, 184}));
  const auto companion = Stranger("Ida", {101, 184}, practice::GrownHero);
  ASSERT_TRUE(practice::JoinParty(server.world, companion, Client().player));
  // The gate decides the difficulty that the member sees. The callback is empty because the test
  // ends at the board and nobody goes through.
  practice::AskPartyToMove(server.world, companion, *Client().place, gateOfSecondRank, {});
  TapWhenShown("UI_TitlePopup_OneButton/Frame/SpriteFrame/ButtonOK");
  EXPECT_EQ(TextAt("lb_battlePower_value"), PowerOf(shoreRaidOfSecondRank));
}

TEST_F(RaidTest, ASealStoneLendsItsStrengthAndTheVictoryIsTold) {
  constexpr std::int32_t sealStone = 1004;
  constexpr std::uint16_t might = 15;
  // Both parts are needed: the tooltip must be visible and must hold this very text, for another
  // message may be on show at the moment.
  const auto isTold = [](std::string_view key) {
    return InTime(
        [key] { return IsShown("UI_Tooltip_Hilight") && TextAt("UI_Tooltip_Hilight") == Text(key); });
  };
  ASSERT_NO_FATAL_FAILURE(EnterHall());
  practice::Zone zone = Zone();
  const Vec3 hero = Hero()->Object().Position();
  // The stone is placed one step beside the hero, so that the action button finds it within his
  // reach.
  practice::PlaceGadget(zone, sealStone, {hero.x + 1, hero.z});
  Frame(5);
  UI_Gadget_ActionButton::instance->OnClickGadget();
  // This wait must come before the next check, which looks at the server only once and would be
  // too early right after the click.
  EXPECT_TRUE(isTold("IDS_Raid_Gimmick_1"));
  EXPECT_TRUE(practice::HasBuff(zone, Hero()->objectID, might));
  const auto king = CallKing();
  ASSERT_TRUE(king);
  while (king->hp > 0) Strike(king->objectId, 1e8f);
  EXPECT_TRUE(isTold("IDS_Raid_dungeon_win"));
}

TEST_F(RaidTest, ABlowOnTheBossMakesNothingNew) {
  ASSERT_NO_FATAL_FAILURE(EnterHall());
  ASSERT_TRUE(CallKing());
  EXPECT_TRUE(IsShown("Group_AddMisson"));
  ExpectGoodLooks();
  // The lines of the other members are made before the objects are counted, so that only what the
  // blows create would change the number.
  for (int member = 1; member < 4; ++member) Window().InitContribution(member, 10 * member);
  const auto objects = [] { return Hud().Object().GetAllBelow<Component>(true).size(); };
  const std::size_t before = objects();
  for (std::uint32_t blow = 1; blow <= 40; ++blow) {
    // The ids go round through 0, 10, 20 and 30 while the value grows by 100 with each blow, so
    // the order of the members changes all the time. That is when a careless list would build new
    // lines.
    Window().SetContribution(10 * (blow % 4), 100 * blow);
    Window().SetUI_ShieldHp(400 - static_cast<int>(blow), 400);
  }
  EXPECT_EQ(objects(), before);
  // The last blows decide. Blow 40 gives id 0 the value 4000, shown as 40 and ranked first; id 10
  // got its last value, 3700, at blow 37 and is fourth; id 30 got 3900 at blow 39 and is second.
  EXPECT_EQ(TextAt("lb_Contribution_0"), "#1  40");
  EXPECT_EQ(TextAt("lb_Contribution_1"), "#4  37");
  EXPECT_EQ(TextAt("lb_Contribution_3"), "#2  39");
}

TEST_F(RaidTest, AllSeeWhatIsLeftOfTheBoss) {
  ASSERT_NO_FATAL_FAILURE(EnterHall());
  const auto king = CallKing();
  ASSERT_TRUE(king);
  const auto ally = Stranger("Ida", {101, 147}, practice::GrownHero);
  auto zone = Zone();
  // The ally strikes, not the hero, so the client must learn of damage it had no part in. The loop
  // ends at the first wound, and after 20 tries at the latest, as a blow may do nothing.
  for (int steps = 0; steps < 20 && king->hp == king->maxHp; ++steps) {
    practice::Fight(zone, *zone.Find<practice::ZoneHero>(ally->location.objectId), *king);
    Wait(0.3);
  }
  ASSERT_LT(king->hp, king->maxHp);
  // The king's hp is read again at each look, so the label is compared with the present value even
  // if it changes meanwhile.
  EXPECT_TRUE(InTime([&] {
    return TextAt("Body/Common/LabelHP").starts_with(CommonMethod::GetCommaText(king->hp));
  })) << TextAt("Body/Common/LabelHP");
  king->hp = king->maxHp; // as when the king walks back to its home
  // The hp was set directly in the field, so the message to the clients is sent by hand.
  king->SendHp(zone, false);
  EXPECT_TRUE(InTime([&] {
    return TextAt("Body/Common/LabelHP").starts_with(CommonMethod::GetCommaText(king->maxHp));
  })) << TextAt("Body/Common/LabelHP");
}

TEST_F(RaidTest, WhoLeavesDeadHasAllHisControlsAgain) {
  ASSERT_NO_FATAL_FAILURE(EnterHall());
  practice::RunDebugCommand(server.world, "hero-falls");
  ASSERT_TRUE(InTime([] { return IsShown("UI_Popup_TowButton_Cost"); }));
  EXPECT_FALSE(HasPad());
  // Passes if there is no joystick at all as well as if it is hidden.
  EXPECT_FALSE(UI_Joystick::instance && UI_Joystick::instance->Object().Shown());
  // Who declines to be revived becomes a spectator, and from there he leaves while still dead.
  Tap("UI_Popup_TowButton_Cost/Frame/CancelButton");
  ASSERT_TRUE(InTime([] { return IsShown("Group_Watch"); }));
  Tap("btn_Leave");
  TapWhenShown("UI_Tooltip_TwoButton/SpriteFrame/ButtonOK");
  ASSERT_TRUE(Arrives());
  EXPECT_EQ(Client().place->region, hill);
  EXPECT_TRUE(HasControls());
}

TEST_F(RaidTest, WhoLosesTheConnectionGoesOnAsHeIsFound) {
  ASSERT_NO_FATAL_FAILURE(EnterHall());
  // The server's hero is fetched while the client is connected; the pointer is then used during
  // both absences.
  const auto served = Zone().HeroOf(Client());
  ASSERT_NO_FATAL_FAILURE(ComeBackAfter([&] { served->SetHp(0); }));
  EXPECT_TRUE(Hero()->IsObjectDie());
  EXPECT_FALSE(HasPad());
  TapWhenShown("UI_Popup_TowButton_Cost/Frame/CancelButton");
  // The hero was dead and watching when the line broke, and is alive when it is back. The client
  // must therefore undo its spectator's view without having seen a revival.
  ASSERT_NO_FATAL_FAILURE(ComeBackAfter([&] { served->SetHp(500); }));
  EXPECT_TRUE(HasControls());
  EXPECT_FALSE(IsShown("Group_Watch"));
  EXPECT_TRUE(IsShown("DungeonInfo"));
}

TEST_F(RaidTest, AVictoryIsToldToWhoWasAwayAndTheKingComesAgain) {
  ASSERT_NO_FATAL_FAILURE(EnterHall());
  const auto king = CallKing();
  ASSERT_TRUE(king);
  auto zone = Zone();
  // The damage is applied directly because Strike would also run frames while the connection is
  // down.
  ASSERT_NO_FATAL_FAILURE(ComeBackAfter([&] {
    while (king->hp > 0)
      practice::ApplyDamage(zone, king->objectId, {.damage = 1e8f, .ignoresDefence = true});
  }));
  EXPECT_TRUE(IsShown("UI_Popup_Victory"));
  ASSERT_TRUE(Arrives());

  // The way through the meadow takes the hero off the hill, so the second entry starts from the
  // beginning.
  ASSERT_TRUE(TravelTo(meadow, {100, 100}));
  ASSERT_NO_FATAL_FAILURE(EnterHall());
  EXPECT_TRUE(CallKing()) << "the second time";
  // The flag was set by the first victory. If it lasted, the second run would count as won before
  // the fight.
  EXPECT_FALSE(Window().isDungeonClear);
}

// How far the run has come when the hero is called away.
enum class Point { Fallen, Watching, Late, Lost, Won, Counted };

// Takes one run to the point given as the parameter, then warps the hero away. What the raid has
// put on the screen by then must not follow him.
class CalledAway : public RaidTest, public testing::WithParamInterface<Point> {
 public:
  // The points come in pairs, where the second lies further along the same path: Fallen and
  // Watching, Late and Lost, Won and Counted. Each is recognised by what the screen shows.
  void Reach(Point point) {
    ASSERT_NO_FATAL_FAILURE(EnterHall());
    if (point == Point::Fallen || point == Point::Watching) {
      practice::RunDebugCommand(server.world, "hero-falls");
      ASSERT_TRUE(InTime([] { return IsShown("UI_Popup_TowButton_Cost"); }));
      if (point == Point::Watching) Tap("UI_Popup_TowButton_Cost/Frame/CancelButton");
    } else if (point == Point::Late || point == Point::Lost) {
      practice::RunDebugCommand(server.world, "raid-late");
      const std::string_view sign = point == Point::Late ? "DungeonInfo/Count" : "UI_Popup_Defeat";
      // After "raid-late" 20 seconds are left, so 40 are enough both for the countdown and for the
      // defeat that follows it.
      ASSERT_TRUE(Within(40, [sign] { return IsShown(sign); }));
    } else {
      const auto king = CallKing();
      ASSERT_TRUE(king);
      while (king->hp > 0) Strike(king->objectId, 1e8f);
      const std::string_view sign = point == Point::Won ? "UI_Popup_Victory" : "lbl_ReturnToLobbyTime";
      ASSERT_TRUE(Within(40, [sign] { return IsShown(sign); }));
    }
  }
};

TEST_P(CalledAway, AHeroHasHisWholeHudAgain) {
  ASSERT_NO_FATAL_FAILURE(Reach(GetParam()));
  ASSERT_TRUE(TravelTo(meadow, {100, 100}));
  Wait(12); // for messages that are still to come
  EXPECT_TRUE(IsShown("UI/Common/Top_Left") && HasControls());
  for (const auto* left :
       {"UI_Popup_TowButton_Cost", "DungeonInfo", "UI_Popup_Defeat", "UI_Popup_Victory", "Dungeon_Result"})
    EXPECT_FALSE(IsShown(left)) << left;
  // Zero means that the owner is in no raid any more.
  EXPECT_EQ(Owner().dungeonID, 0);
}

// Makes one test of each value. A new Point must be added here by hand, or it is never run.
INSTANTIATE_TEST_SUITE_P(At, CalledAway,
                         testing::Values(Point::Fallen, Point::Watching, Point::Late, Point::Lost, Point::Won,
                                         Point::Counted));

TEST_F(RaidTest, VictoryFillsTheBagAndLeadsBack) {
  ASSERT_NO_FATAL_FAILURE(EnterHall());
  const auto king = CallKing();
  ASSERT_TRUE(king);
  // Counted before the first blow, so that what the victory brings isn't part of it.
  const std::size_t items = Client().player->Leader().bag.Entries();
  Strike(king->objectId, 1e8f);
  ASSERT_GT(king->shieldHp + 1, 0u);
  while (king->hp > 0) Strike(king->objectId, 1e8f);
  ASSERT_TRUE(InTime([] { return Window().isDungeonClear; }));
  EXPECT_GT(Client().player->Of<practice::RaidRecord>().points[1], 1000u); // for the ranking
  // Asks for a new run although this one is won. The king's old object must still be in the zone,
  // which shows that the request didn't start the fight afresh.
  SendRequest(Request_Indun_Ready(WorldMap_CM_Protocol::FIELD_CM_INDUN_READY));
  Frame(5);
  EXPECT_TRUE(Zone().Find<practice::ZoneMonster>(king->objectId)) << "another run takes another entry";
  EXPECT_TRUE(InTime([] { return !IsShown("UI/Common/Top_Left"); })); // the HUD fades out
  EXPECT_GE(Client().player->Leader().bag.Entries(), items);
  ASSERT_TRUE(Within(40, [] { return IsShown("lbl_ReturnToLobbyTime"); }));
  Wait(1);
  ExpectGoodLooks("Dungeon_Result");
  EXPECT_FALSE(IsShown("UI_Popup_Victory"));
  ASSERT_TRUE(Arrives());
  EXPECT_EQ(Client().place->region, hill);
  EXPECT_TRUE(IsShown("UI/Common/Top_Left") && HasControls());
  // Goes through the server's bag and looks up each piece by its id in the client's inventory, so
  // a reward that the client wasn't told of is found.
  for (const auto& [id, piece] : Client().player->Leader().bag.pieces)
    EXPECT_TRUE(GameItem::instance->GetInventoryItem(static_cast<std::int64_t>(id))) << piece.itemID;
}

TEST_F(RaidTest, TheResultHoldsWhateverTheServerTells) {
  ASSERT_NO_FATAL_FAILURE(EnterHall());
  // The messages are made by hand and given to the client's handler, so that it meets values which
  // a normal run wouldn't bring.
  Receive_Indun_Success success(FIELD_SM_INDUN_SUCCESS);
  success.clearRank = 9;
  success.clearTime = 125;
  CSPACKET_BOSSRAID_REWARD reward;
  reward.objectID = Hero()->objectID;
  // Eight rewards: two with the id 0, and five that share one id.
  for (const std::uint32_t id : {0u, 12022001u, 0u, 52001004u, 52001004u, 52001004u, 52001004u, 52001004u})
    reward.normalReward.push_back({0, GameItem::GetItemType_ProductType(static_cast<int>(id)), id, 1});
  reward.addReward = reward.normalReward;
  // Six records with the hero's own id; the next line gives one of them an id that the client
  // can't find.
  success.lst_itemInfo.assign(6, reward);
  success.lst_itemInfo[1].objectID = 4'000'000; // nobody has this id
  Handle(success);
  reward.isLevelUp = true; // the hero's level is 0 in this record
  Receive_Indun_Success_Private own(SM_INDUN_SUCCESS_PRIVATE);
  own.itemInfo = reward;
  Handle(own);
  ASSERT_TRUE(Within(40, [] { return IsShown("lbl_ReturnToLobbyTime"); }));
  Wait(1);
  EXPECT_EQ(TextAt("lbl_Clear_Time"), "2 min 5 s");
  // Equal rewards aren't merged: of the eight entries only four would be left if the five equal
  // ones shared a box, and this box would stay hidden.
  EXPECT_TRUE(IsShown("Player_01/Member/Add_Reward/Slots/spt_Item_Box_5"));
  EXPECT_FALSE(IsShown("Player_02/Member"));
  ExpectGoodLooks("Dungeon_Result");
}

TEST_F(RaidTest, WhenTheTimeIsUpADefeatLeadsOut) {
  ASSERT_NO_FATAL_FAILURE(EnterHall());
  practice::RunDebugCommand(server.world, "raid-late");
  Frame(3);
  EXPECT_EQ(TextAt("DungeonInfo/lb_time"), "00:20");
  // At 20 seconds only the clock runs. The big numbers come for the last few seconds, and the next
  // check waits for the 3.
  EXPECT_FALSE(IsShown("DungeonInfo/Count"));
  EXPECT_TRUE(Within(20, [] { return TextAt("DungeonInfo/Count/Number") == "3"; }));
  // Arranged before the exit button can be tapped, so that the first request to leave meets the
  // refusal. The button must still work for a second try.
  server.world.Misbehave({practice::Fault::Kind::denied, "FIELD_CM_INDUN_LEAVE"});
  ASSERT_TRUE(Within(40, [] { return IsShown("DungeonComplete/StageFailMessage"); }));
  Wait(2);
  EXPECT_TRUE(IsShown("DungeonComplete/StageFailMessage")); // while the HUD is hidden
  ASSERT_TRUE(Within(10, [] { return IsShown("UI_Popup_Defeat"); }));
  EXPECT_FALSE(IsShown("DungeonComplete"));
  // If the button were dead or the popup gone after the refusal, the second TapWhenShown would
  // fail.
  for (int taps = 0; taps < 2; ++taps) { // the first request is refused
    TapWhenShown("UI_Popup_Defeat/ExitButton");
    Frame(5);
  }
  ASSERT_TRUE(Arrives());
  EXPECT_FALSE(IsShown("UI_Popup_Defeat"));
  EXPECT_TRUE(HasControls());
}

TEST_F(RaidTest, ItsLastSecondsAreCountedUntilAVictoryOrMoreTime) {
  ASSERT_NO_FATAL_FAILURE(EnterHall());
  // Gives the client a start message with the seconds that are left and tells whether the big
  // countdown shows. A later message replaces the time of the earlier one, which is how more time
  // is granted.
  const auto isCounted = [this](std::uint32_t secondsLeft) {
    Receive_Indun_Start start(FIELD_SM_INDUN_START);
    start.play_time = secondsLeft;
    Handle(start);
    Frame(2);
    return IsShown("DungeonInfo/Count");
  };
  EXPECT_TRUE(isCounted(4));
  EXPECT_FALSE(isCounted(600));
  EXPECT_EQ(TextAt("DungeonInfo/lb_time"), "10:00");

  const auto king = CallKing();
  ASSERT_TRUE(king);
  // The clock is set to four seconds again, so the king dies while the countdown is on the screen.
  EXPECT_TRUE(isCounted(4));
  while (king->hp > 0) Strike(king->objectId, 1e8f);
  ASSERT_TRUE(InTime([] { return Window().isDungeonClear; }));
  // Seven seconds are longer than the four that were left. A countdown that ran on after the
  // victory would end in a defeat within this time.
  EXPECT_FALSE(Within(7, [] { return IsShown("UI_Popup_Defeat") || IsShown("DungeonInfo/Count"); }));
}

TEST_F(RaidTest, ARegionWithALimitWarnsOnceAndThenLeadsToTown) {
  ASSERT_TRUE(TravelTo(3003, {100, 100}));
  EXPECT_EQ(TextAt("RemainTimeLabel"), "5 min left");
  // 229 steps of one second: of the five minutes a little more than one is left, and the warning
  // must not be there yet. The five steps below bring it.
  Frame(229, 1);
  EXPECT_FALSE(IsShown("UI_TitlePopup_OneButton"));
  Frame(5, 1);
  EXPECT_EQ(TextAt("RemainTimeLabel"), "1 min left");
  TapWhenShown("UI_TitlePopup_OneButton/Frame/SpriteFrame/ButtonOK");
  EXPECT_TRUE(Within(70, [] { return ActiveScene() == "Level_ComLobby_A"; }));
}

TEST_F(RaidTest, TheQuestionBeforeTheCraterSaysWhereAndHowOften) {
  constexpr std::int32_t crater = 3003;
  const auto ask = [] {
    UI_Shortcut_MMO::instance->OnClickBossEvent(crater);
    // Waits for the question or for a tooltip, so that a refusal ends the wait at once and isn't
    // noticed only when the time is up.
    InTime([] { return IsShown("UI_TitlePopup_TwoButton/Frame") || IsShown("UI_Tooltip"); });
    return TextAt("UI_TitlePopup_TwoButton/Frame/SpriteFrame/LabelContent");
  };
  // The counter tells what is left before the trip, so the first question says 3 of 3. The /n is
  // two characters of the text itself, not an escape.
  EXPECT_EQ(
      ask(),
      "Go to Drakes' Crater for five minutes? The monsters there are level 50./nVisits left today: 3 of 3");
  ExpectGoodLooks();
  Confirm();
  ASSERT_TRUE(Arrives());
  UI_Shortcut_MMO::instance->OnClickStory();
  Frame(3);
  EXPECT_EQ(TextAt("UI_Tooltip"), Text("SysMsg_Cannot_Enter_AnotherDungeon"));
  ASSERT_TRUE(TravelTo(meadow, {100, 100}));
  // One visit has been made since the first question, so one is gone. Asking and going back costs
  // nothing.
  EXPECT_THAT(ask(), testing::HasSubstr("today: 2 of 3"));
  Back();
  UI_Shortcut_MMO::instance->OnClickServerBattle(3004);
  EXPECT_TRUE(InTime([] { return IsShown("UI_TitlePopup_TwoButton/Frame"); }));
  EXPECT_EQ(
      TextAt("UI_TitlePopup_TwoButton/Frame/SpriteFrame/LabelContent"),
      "Go to the Battle of Worlds for ten minutes? One Sealed King after another comes: of level 30, or "
      "of level 50 once a hero of that level is there./nVisits left today: 3 of 3");
  ExpectGoodLooks();
  Back();
  UI_BossGuide::OpenGradeGuide(Receive_FieldPlayInfo(SM_PORTAL_FIELDPLAY_INFO));
  // Rows of the guide are built by hand, so that Go can be called without a search for them in the
  // list. The crater's region is filled in only before its own trip.
  TableDataBossGuide toCrater;
  toCrater.page_type = static_cast<std::int32_t>(GoPageType::BOSSMAP);
  TableDataBossGuide toHall = toCrater;
  toHall.regionMap_id = 3001;
  UI_GradeGuideWindow::instance->Go(toHall);
  ASSERT_TRUE(InTime([] { return IsShown("UI_TitlePopup_TwoButton/Frame"); }));
  EXPECT_EQ(TextAt("UI_TitlePopup_TwoButton/Frame/SpriteFrame/LabelContent"),
            "Go to the Sealed King's Hall? The king there is level 30./n"
            "Trips with the boss guide left today: 3 of 3");
  ExpectGoodLooks();
  // Closes only the question; the guide stays open and serves the next call of Go.
  Back();
  toCrater.regionMap_id = crater;
  UI_GradeGuideWindow::instance->Go(toCrater);
  ASSERT_TRUE(InTime([] { return IsShown("UI_TitlePopup_TwoButton/Frame"); })) << "the guide asks, too";
  Confirm();
  EXPECT_TRUE(Arrives());
  EXPECT_FALSE(UI_GradeGuideWindow::instance);
}

TEST_F(RaidTest, TheBattleOfWorldsHasItsHeadlineAndItsTime) {
  ASSERT_TRUE(TravelTo(3004, {100, 100}));
  EXPECT_TRUE(IsShown("ServerBattle/Headline"));
  EXPECT_EQ(TextAt("RemainTimeLabel"), "10 min left");
  // The king is never above the strongest visitor.
  for (const auto& [visitor, level] : {std::pair{49, 30}, {50, 50}}) {
    Client().player->Leader().totalExp = practice::ExpOfLevel(visitor);
    // The zone's monsters are listed anew at each look, because the king of the other level may
    // appear only later.
    EXPECT_TRUE(InTime([&] {
      const auto all = Zone().All<practice::ZoneMonster>();
      return std::ranges::any_of(
          all, [level](const auto& monster) { return monster->IsRaidBoss() && monster->row.level == level; });
    })) << visitor;
  }
}

TEST_F(RaidTest, EachVisitToACastleHasItsFullTime) {
  constexpr std::int32_t castle = 4001;
  ASSERT_TRUE(TravelTo(castle, {100, 96}));
  Wait(2);
  EXPECT_EQ(TextAt("RemainTimeLabel"), "120 min left");
  // 130 seconds are more than two minutes, so a clock that ran on from the first visit would show
  // less than 120 min below.
  Frame(130, 1);
  ASSERT_TRUE(TravelTo(meadow, {100, 100}));
  ASSERT_TRUE(TravelTo(castle, {100, 96}));
  Wait(2);
  EXPECT_EQ(TextAt("RemainTimeLabel"), "120 min left");
}

// Founds a guild for the player, gives it the means to pay and leaves the list of raids open in
// the guild's lobby. Each test starts from that list.
class GuildRaidTest : public RaidTest {
 public:
  void SetUp() override {
    ASSERT_NO_FATAL_FAILURE(RaidTest::SetUp());
    guild = practice::FoundGuild(server.world, "Larkspur", Client().player);
    practice::SeekGuild(server.world, guild);
    // Enough for both steps of the test: unlocking takes 500 of the 1,000 seals, and opening takes
    // 5,000 of the 20,000 gold.
    practice::AddToGuild(server.world, *guild, WealthType::guild_gold, 20'000);
    practice::AddToGuild(server.world, *guild, WealthType::guild_seal, 1'000);
    practice::SendRegionWarp(server.world, Client(), 1100, {100, 100});
    ASSERT_TRUE(
        InTime([] { return ActiveScene() == "Level_GuildLobby_A(KW)" && UI_Shortcut_MMO::instance; }));
    Wait(2);
    UI_Shortcut_MMO::instance->OnClickGuildRaid();
    ASSERT_TRUE(InTime([] { return IsShown("GuildRaids(Clone)"); }));
  }
  // Looks the row up afresh at each call, so no test keeps a reference to a row that the list may
  // have replaced. The list must be open.
  static UI_GuildRaid_Slot& Row(std::size_t index) {
    return *UI_GuildRaidList::instance->Object().GetAllBelow<UI_GuildRaid_Slot>().at(index);
  }
  static std::string DescOf(std::size_t index) {
    return Row(index).Object().Find("Frame/window/lbl_guildRaidDesc")->Get<Label>()->Text();
  }

  std::shared_ptr<practice::Guild> guild;
};

TEST_F(GuildRaidTest, ItsLeaderUnlocksAndOpensARaidForAWhile) {
  ExpectGoodLooks("GuildRaids(Clone)");
  EXPECT_EQ(DescOf(0), Text("IDS_Notice7_ContentUnlock"));
  // The same click does three things in turn, depending on the state of the raid: it unlocks, then
  // opens, then enters. The description must have changed before the next click.
  Row(0).OnClicked_Enter();
  TapWhenShown("UI_Popup_TowButton_Cost/Frame/ConfirmButton");
  ASSERT_TRUE(InTime([] { return DescOf(0) == Text("IDS_Guild_Raid_Entry"); }));
  EXPECT_EQ(guild->seals, 500u);

  // The question about the price is left in two ways, by its button and by Back. Neither may open
  // the raid, and Back must not close the list behind the question.
  Row(0).OnClicked_Enter();
  TapWhenShown("TwoCostButton/Frame/CancelButton");
  Row(0).OnClicked_Enter();
  Back();
  EXPECT_FALSE(IsShown("TwoCostButton"));
  ASSERT_TRUE(UI_GuildRaidList::instance);
  Row(0).OnClicked_Enter();
  TapWhenShown("TwoCostButton/Frame/ConfirmButton_02");
  ASSERT_TRUE(InTime([] { return DescOf(0) == Text("IDS_GuildRaid_Entry_Possible"); }));
  EXPECT_EQ(guild->gold, 15'000u);
  EXPECT_EQ(Row(0).Object().Find("Frame/window/lbl_time")->Get<Label>()->Text(), "30 min");

  Row(0).OnClicked_Enter();
  GuildRaids::Set(Receive_GuildRaidInfo(SM_GUILD_RAID_INFO)); // a client that was restarted knows of no raid
  ASSERT_TRUE(Arrives());
  EXPECT_EQ(ActiveScene(), "GuildRaid_01");
  // What the client knew of open raids was wiped above, so this holds only if the server has told
  // it again.
  EXPECT_TRUE(Within(6, GuildRaids::IsAnyOpen));
  Wait(2);
  // The half hour may have begun to run: 00:30:00 fits, and so does 00:29 with whatever seconds.
  EXPECT_THAT(TextAt("txt_MemberCount"), testing::ContainsRegex("00:(29:|30:00)"));
  const auto raid = Client().place;
  const auto comrade = guild->members.back().player;
  // The comrade has no client of his own, so what he does in the raid is done by the server.
  ASSERT_FALSE(comrade->hasClient);
  EXPECT_EQ(server.world.PlaceOf(*comrade), raid);
  const auto drake = MonstersIn(Zone(), {Client().player->location.position, {0, 1}, 40}).front();
  // No monster follows a hero far, so move it here.
  drake->position = drake->home = Client().player->location.position;
  // The hero draws the drake's anger but doesn't strike. The comrade must join in by himself,
  // which is seen when he becomes the last attacker.
  drake->Provoke(Client().player->location.objectId);
  EXPECT_TRUE(InTime([&] { return drake->lastAttackerId == comrade->location.objectId; }));
  // A reference, so that the wait below sees the present experience, while `before` keeps a copy
  // of the old.
  const practice::Hero& hero = Client().player->Leader();
  const std::uint64_t before = hero.totalExp;
  // Enters the hero among the drake's foes with the smallest share. The last attacker was the
  // comrade, and the hero must still get experience from this death.
  drake->foes[Client().player->location.objectId] = 1;
  drake->hp = 0;
  EXPECT_TRUE(InTime([&] { return hero.totalExp > before; })) << "whoever strikes last";
  UI_Shortcut_MMO::instance->OnClickSpecialMapLeave();
  Confirm();
  EXPECT_TRUE(InTime([] { return ActiveScene() == "Level_GuildLobby_A(KW)"; }));
  EXPECT_TRUE(InTime([&] { return server.world.PlaceOf(*comrade) != raid; })) << "they go home, too";
}

} // namespace
