/*
 * Plays the free battle through the real windows and the hero, with a practice server whose state
 * the tests read and change directly. FreeBattleWindow puts a score into the server's record and
 * opens the town window, where rewards, notice and ranks are checked. FreeBattle starts the battle
 * by a debug command and travels into its region; from there a test usually passes the gate, lets
 * heroes fall on the server's side and then reads what the client shows. Since client and server
 * answer each other over several frames, each step is followed by a wait before anything is
 * expected.
 */
#include "practice/free_battle/free_battle.h"
#include "core/settings/game_option.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/tap_target.h"
#include "features/free_battle/free_battle_hours.h"
#include "features/free_battle/ui_pvp.h"
#include "features/free_battle/ui_pvp_arena.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "kit/chat_lines.h"
#include "kit/field_game.h"
#include "kit/look.h"
#include "kit/reconnect.h"
#include "kit/stand.h"
#include "kit/window_game.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "practice/field/damage.h"
#include "practice/field/hero_attacks.h"
#include "practice/field/monsters.h"
#include "practice/world/debug_commands.h"
#include "practice/world/party/party.h"
#include "protocol/content/free_battle.h"
#include "protocol/field/player_kill.h"
#include "tables/local_text.h"
#include "ui/hub/page.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/windows/ui_world_map.h"

namespace {

using enum WorldMap_SM_Protocol;

class FreeBattleWindow : public TownGame {
 protected:
  // A fatal assertion ends only this helper and not the test that called it, so callers wrap it in
  // ASSERT_NO_FATAL_FAILURE. The score goes into the server's record before the window opens,
  // because the texts of the window are expected to show it.
  void Open() {
    practice::RecordOf(server.world, *Client().player).score = 120;
    ::Open(Page::FreeBattle);
    ASSERT_TRUE(InTime([] { return UI_Pvp::instance != nullptr; }));
    Frame(2);
  }
  std::string Key(const char* key) { return Text(key); }
};

// With a score of 120 the goals 50 and 100 are reached and 400 is not. The first two rounds are
// therefore paid and the goal shown moves from 50 to 100 to 400; in the last two rounds nothing is
// due and it stays at 400. Both rewards together are worth 5000 gold.
TEST_F(FreeBattleWindow, PaysTheRewardsOneByOneUntilNoneIsDue) {
  ASSERT_NO_FATAL_FAILURE(Open());
  ExpectGoodLooks("UI_PVP(Clone)");
  EXPECT_EQ(TextAt("Info/txt_Nick"), "Veteran");
  const std::int64_t gold = UserInfo::instance().GetGoods(WealthType::Gold);
  EXPECT_TRUE(ThisAccount().Of<FreeBattleHours>().hasReward) << "the red dot of the dungeons";
  for (const char* goal : {"50", "100", "400", "400"}) {
    EXPECT_EQ(TextAt("Gift/txt_Gift"),
              Text("IDS_Battle_ResultPoint", std::array<std::string, 2>{"120", goal}));
    UI_Pvp::instance->SeasonButtonClick(); // only shows the season's rewards
    // The second press comes before any frame has passed, so the answer to the first is still
    // outstanding. It must not claim the next reward as well: otherwise the second round would
    // already show 400 instead of 100.
    UI_Pvp::instance->GiftButtonClick();
    UI_Pvp::instance->GiftButtonClick();
    Wait(0.5);
  }
  EXPECT_EQ(UserInfo::instance().GetGoods(WealthType::Gold), gold + 5000);
  // The server's record is counted too, because the client's gold alone would not tell how many
  // claims were accepted.
  EXPECT_EQ(practice::RecordOf(server.world, *Client().player).claimed.size(), 2);
  EXPECT_FALSE(ThisAccount().Of<FreeBattleHours>().hasReward);
}

TEST_F(FreeBattleWindow, TellsANewHeroFromWhichLevelOnItOpens) {
  // Level 5 is below the 10 that the tooltip names. Open() of the fixture cannot be used here, as
  // it insists on the window appearing.
  UserInfo::instance().GetCurrentCharacterStatus().Level = 5;
  ::Open(Page::FreeBattle);
  Frame(2);
  EXPECT_EQ(TextAt("UI_Tooltip"), Text("IDS_SingleDungeon_Level_UnLock", "10"));
}

TEST_F(FreeBattleWindow, PutsOutTheMarkOfItsNotice) {
  practice::RunDebugCommand(server.world, "free-battle");
  // The mark is looked up once and kept, so the same object is seen lit before the window opens
  // and dark afterwards.
  const auto mark = UI_Shortcut_MMO::instance->Object().Find("Frame/btn_PvpNotice/spt_dirty");
  ASSERT_TRUE(InTime([&] { return mark->Active(); }));
  ASSERT_NO_FATAL_FAILURE(Open());
  EXPECT_FALSE(mark->Active());
}

TEST_F(FreeBattleWindow, OpensOnceAndMarksTheOwnRank) {
  ASSERT_NO_FATAL_FAILURE(Open());
  // Two further requests in the same frame must neither stack a second window nor replace this
  // one, which comparing the pointers shows.
  const auto first = UI_Pvp::instance;
  ::Open(Page::FreeBattle);
  ::Open(Page::FreeBattle);
  Wait(0.5);
  EXPECT_EQ(UI_Pvp::instance, first);
  Tap("Info/btn_GiftView");
  Frame(2);
  ExpectGoodLooks("Panel_Popup");
  Tap("Body/Tab2");
  Frame(2);
  EXPECT_TRUE(FindShown("Body/Tab2")->Get<Sprite>()->Name().ends_with("btn_set_01")) << "it is chosen";
  ExpectGoodLooks("Panel_Popup");
  // Each step back closes one layer: first the popup with the ranks' gifts, then the window
  // itself. Were the popup to take the window with it, the second step would leave something else.
  Back();
  Frame(2);
  EXPECT_FALSE(IsShown("Panel_Popup"));
  Back();
  Frame(2);
  EXPECT_FALSE(UI_Pvp::instance);
  EXPECT_FALSE(IsOpen(Page::FreeBattle));
}

class FreeBattle : public FieldGame {
 protected:
  // The battle is started before the journey, and the journey is asserted, so that no test of this
  // fixture goes on in another region. The hero arrives at (100, 100), the place where the fallen
  // are later expected to rise.
  void SetUp() override {
    ASSERT_NO_FATAL_FAILURE(FieldGame::SetUp());
    practice::RunDebugCommand(server.world, "free-battle");
    Frame(3);
    ASSERT_TRUE(TravelTo(battleRegion, {100, 100}));
    Wait(1);
  }
  // Dereferences the arena's display without a check, so it may be called only while the HUD has
  // one, as after SetUp.
  static UI_PvpArena& Arena() { return *UI_PvpArena::OfHud(); }
  // Leads the hero through the gate in steps, with a pause at each, so that the client sees him
  // before, in and behind it instead of in one leap. At the end the server's hero is moved to the
  // same spot; the scene's (100, 0, 112) is (100, 112) there, because the server's positions leave
  // out the height.
  void PassGate() {
    for (const float z : {105.0f, 106.5f, 112.0f}) {
      Hero()->Object().SetPosition({100, 0, z});
      Wait(0.3);
    }
    server.world.Move(*Client().place, *Client().player, {100, 112}, {0, 1});
  }
  // Cuts the connection, changes the hero's hp on the server meanwhile, and reconnects. The
  // server's hero is taken hold of while the connection stands, but changed only after it is
  // closed, so that the client can learn the new hp only by coming back. An hp of 0 means that he
  // died while he was away.
  void ComeBackAfterACut(std::uint32_t hp) {
    const auto served = Zone().HeroOf(Client());
    Client().Close();
    served->SetHp(hp);
    ASSERT_NO_FATAL_FAILURE(Reconnect());
    Wait(1);
  }
  // Kills by one enormous blow through the server's own damage rule, so that death, points and
  // ranks follow as they would after a fight. Both arguments are object ids, not account numbers,
  // and the killer gets the credit. The wait lets the news reach the client.
  void Fell(std::uint32_t victim, std::uint32_t killer) {
    auto zone = Zone();
    ASSERT_TRUE(practice::ApplyDamage(zone, victim, {.attackerId = killer, .damage = 1e8f}));
    Wait(0.3);
  }
  // Writes the client's ranking as one line that can be compared: rank, kills and names for each
  // group. Two heroes with 5 kills and one with 3 give "1:5 A B;2:3 C;", and an empty ranking
  // gives an empty string.
  std::string Ranks() {
    std::string text;
    for (const auto& group : Arena().Ranking()) {
      text += fmt::format("{}:{}", group.Rank, group.Cnt);
      for (const auto& user : group.Users) text += " " + user.NickName;
      text += ";";
    }
    return text;
  }
};

TEST_F(FreeBattle, EqualKillsShareARankAndNoneIsLeftOut) {
  const auto set = [](std::uint32_t id, int kills, const char* name) {
    Arena().RankDataSetting(id, kills, name, false);
  };
  // The steps build on each other, so their order matters. E has no kills and is not listed. When
  // B rises from 3 to 5 he joins A's group and leaves C alone in the second; when C reaches 6, a
  // new group is put in front and his old one disappears. Repeating the same report changes
  // nothing.
  const struct {
    std::uint32_t id;
    int kills;
    const char *name, *ranks;
  } steps[] = {
      {1, 5, "A", "1:5 A;"},
      {2, 3, "B", "1:5 A;2:3 B;"},
      {3, 3, "C", "1:5 A;2:3 B C;"},
      {4, 2, "D", "1:5 A;2:3 B C;3:2 D;"},
      {5, 0, "E", "1:5 A;2:3 B C;3:2 D;"},
      {2, 5, "B", "1:5 A B;2:3 C;3:2 D;"},
      {3, 6, "C", "1:6 C;2:5 A B;3:2 D;"},
      {3, 6, "C", "1:6 C;2:5 A B;3:2 D;"},
  };
  for (const auto& [id, kills, name, ranks] : steps) {
    set(id, kills, name);
    EXPECT_EQ(Ranks(), ranks);
  }
  // Without C the ranks close up: the group with 5 kills becomes first again and D moves from rank
  // 3 to 2.
  Arena().DeleteUserRank(3);
  EXPECT_EQ(Ranks(), "1:5 A B;2:2 D;");
  // The ids 10 to 24 have as many kills as their number, which makes 15 new groups above the two
  // that were left, 17 in all. The ranking thus keeps every group, however long it gets.
  for (std::uint32_t id = 10; id < 25; ++id) set(id, static_cast<int>(id), "X");
  EXPECT_EQ(Arena().Ranking().size(), 17);
  Arena().RankUISetting();
  ExpectGoodLooks("PvPModeLeft");
}

TEST_F(FreeBattle, KillsAndDeathsCountAndTheFallenRiseInTheYard) {
  const auto rival = Stranger("Ida", {100, 112}, practice::GrownHero);
  const std::uint32_t own = Hero()->objectID, other = rival->location.objectId;
  EXPECT_EQ(TextAt("RankInfo/My/txt_Rank"), "-");
  EXPECT_EQ(TextAt("RankInfo/My/txt_Name"), "Veteran");
  // The count includes the player himself: he and Ida are 2 of at most 50.
  EXPECT_EQ(TextAt("PvPModeRight/Frame/UserCount/txt_MemberCount"),
            Text("IDS_FightPlate_2", std::array<std::string, 2>{"2", "50"}));
  PassGate();
  EXPECT_EQ(Hero()->pkMode, PKM_PARTY) << "the gate begins the battle";

  // Takes away what was said earlier, so that the one line naming Ida must come from the kill that
  // follows.
  TakeChatLines();
  Fell(other, own);
  const auto lines = TakeChatLines();
  EXPECT_EQ(
      std::ranges::count_if(lines, [](const auto& line) { return line.find("Ida") != std::string::npos; }),
      1);
  EXPECT_EQ(Ranks(), "1:1 Veteran;");
  EXPECT_EQ(TextAt("PvpPoint/Label"), Text("IDS_FightPlate_1", "20"));
  Fell(own, other);
  // A kill has brought 20 points, and dying takes 5 of them away again, which leaves 15.
  EXPECT_EQ(TextAt("PvpPoint/Label"), Text("IDS_FightPlate_1", "15"));
  EXPECT_TRUE(Hero()->IsDead());
  // He fell behind the gate at (100, 112) and must rise within 2 of (100, 100), so being alive is
  // not enough.
  ASSERT_TRUE(InTime([] { return !Hero()->IsDead() && DistanceTo(Hero(), 100, 100) < 2; }));
  Wait(3);
  const Vec3 before = Hero()->Object().Position();
  Press("VAREdodiz");
  Move({0, 20});
  Wait(1);
  Release();
  EXPECT_GT(glm::distance(before, Hero()->Object().Position()), 1) << "he can walk again";

  ASSERT_TRUE(TravelTo(meadow, {100, 100}));
  Wait(0.5);
  EXPECT_EQ(Hero()->pkMode, PKM_NORMAL);
  EXPECT_FALSE(IsShown("PvPModeLeft"));

  // The game has ended during the battle: the mode was saved, and what the server knew of the battle is lost.
  auto zone = Zone();
  // The mode is set on the server while the hero stands in the meadow, outside the battle.
  // Entering the shore must clear it, or he would keep fighting other players there.
  practice::TakeMode(zone, *zone.HeroOf(Client()), PKM_PARTY);
  ASSERT_TRUE(TravelTo(shore, {100, 100}));
  Wait(0.5);
  EXPECT_EQ(Hero()->pkMode, PKM_NORMAL);
}

TEST_F(FreeBattle, WhoeverReturnsIsRankedAgain) {
  const auto bori = Neighbour("Bori");
  for (int visit = 0; visit < 2; ++visit) {
    Stand(server.world, Client("Bori"), battleRegion, {100, 112});
    Frame(5);
    // Only the first visit has a kill. In the second round the same single line must be there
    // without another one, so entering again neither loses Bori's kill nor lists him twice.
    if (visit == 0)
      Fell(Stranger("Ida", {101, 112})->location.objectId, Client("Bori").player->location.objectId);
    EXPECT_EQ(Ranks(), "1:1 Bori;");
  }
}

TEST_F(FreeBattle, ASlainMonsterCountsToo) {
  // Takes the first monster of the zone, so the battle's region must have at least one. It is
  // worth 5 points, where a hero is worth 20, and it counts although the player has not passed the
  // gate.
  const auto golem = Zone().All<practice::ZoneMonster>().front();
  Fell(golem->objectId, Hero()->objectID);
  EXPECT_EQ(TextAt("PvpPoint/Label"), Text("IDS_FightPlate_1", "5"));
}

TEST_F(FreeBattle, APartyFightsTogether) {
  const auto mate = Stranger("Ida", {100, 113}, practice::GrownHero);
  const auto rival = Stranger("Ben", {100, 116}, practice::GrownHero);
  ASSERT_TRUE(practice::JoinParty(server.world, Client().player, mate));
  PassGate();
  const auto own = Zone().HeroOf(Client());
  // Asks the server's rule whether a blow is allowed, while the target checked below is the
  // client's own choice. Both must agree on who belongs to the party.
  const auto mayAttack = [&](const practice::Player& other) {
    return practice::MayAttack(Zone(), *own, *Zone().Find<practice::ZoneHero>(other.location.objectId));
  };
  EXPECT_FALSE(mayAttack(*mate));
  EXPECT_TRUE(mayAttack(*rival));
  // After the gate the hero stands at z 112. His mate at 113 is nearer than the rival at 116, so a
  // choice by distance alone would pick the mate.
  EXPECT_EQ(Hero()->GetTargetMonster(),
            Ref(Players().GetPlayerController(rival->location.objectId)->Object()));
}

TEST_F(FreeBattle, ABlowTakesNoMoreOfTheWeakThanOfTheStrong) {
  auto zone = Zone();
  // Gives the lost share of the hp instead of the points, because the two heroes have different
  // totals: falling from 20000 to 19000 would give 0.05. The same blow of 3000 is dealt to both.
  const auto taken = [&](const char* name, practice::Hero (*make)(std::int32_t)) {
    const auto hero = zone.Find<practice::ZoneHero>(Stranger(name, {100, 112}, make)->location.objectId);
    const auto before = static_cast<double>(hero->Hp());
    practice::ApplyDamage(zone, hero->objectId, {.attackerId = Hero()->objectID, .damage = 3000});
    return (before - hero->Hp()) / before;
  };
  const double ofTheStrong = taken("Ida", practice::GrownHero);
  // The lower bound keeps the comparison below from passing when neither hero loses anything.
  EXPECT_GT(ofTheStrong, 0.03);
  EXPECT_NEAR(taken("Ben", practice::NewHero), ofTheStrong, 0.05); // Ben's equipment also reduces the damage
}

TEST_F(FreeBattle, OneTouchBringsTheChosenEffectsBackAndTheNextLeavesOnesOwn) {
  // A reference, so each expectation reads the option as it is at that moment. The player's choice
  // is PARTY; the gate replaces it by LOCAL, the first tap brings it back and the second returns
  // to LOCAL.
  const auto& drawn = GameOption::instance->effectDrawType;
  GameOption::instance->SetEffectDrawType(EffectDrawType::PARTY);
  PassGate();
  EXPECT_EQ(drawn, EffectDrawType::LOCAL) << "in a crowd";
  for (const auto expected : {EffectDrawType::PARTY, EffectDrawType::LOCAL}) {
    Tap("EffectsButton");
    Frame(3);
    EXPECT_EQ(drawn, expected);
  }
  // The taps have ended on LOCAL on purpose for this step: only then does it show that leaving the
  // arena restores the player's own choice.
  Arena().OnOff_UI(false);
  EXPECT_EQ(drawn, EffectDrawType::PARTY);
}

TEST_F(FreeBattle, WhoIsCutOffInItFightsOnAndSeesWhoIsLeft) {
  PassGate();
  // This entry exists only in the client, since no such kill happened on the server. If it is gone
  // after the return, the list was renewed and not just kept.
  Arena().RankDataSetting(999, 3, "Ida", false);
  ComeBackAfterACut(500);
  ASSERT_TRUE(InTime([this] { return Ranks().empty(); }));
  Wait(1);
  EXPECT_EQ(Hero()->pkMode, PKM_PARTY);
  // He is alive with 500 hp and must remain behind the gate, not be taken back to (100, 100) like
  // the fallen.
  EXPECT_LT(DistanceTo(Hero(), 100, 112), 2);
}

TEST_F(FreeBattle, WhoDiesWhileCutOffRisesToo) {
  PassGate();
  ComeBackAfterACut(0);
  ASSERT_TRUE(InTime([this] { return Zone().HeroOf(Client())->Hp() > 0; }));
  // The server's hero rises first, and the client must follow. Hero() is tested before it is used,
  // since there may be no hero for a while after a reconnect.
  ASSERT_TRUE(InTime([] { return Hero() && !Hero()->IsDead() && DistanceTo(Hero(), 100, 100) < 2; }));
}

TEST_F(FreeBattle, AllPlayersAreListedOnceAndTheHoursAreFollowed) {
  Stranger("Ida", {100, 112}, practice::GrownHero);
  // The second round finds the list already built once, and the double click asks for it twice
  // each time. Still only two rows may be active, the player and Ida.
  for (int times = 0; times < 2; ++times) {
    Arena().AllUserInfoButtonClick();
    Arena().AllUserInfoButtonClick();
    Wait(0.5);
    ASSERT_TRUE(IsShown("PvPModeCenter"));
    ExpectGoodLooks("PvPModeCenter");
    const auto rows = UI_WorldMap::instance->Object()
                          .Find("UI/Common/Center/PvPModeCenter/Body/ScrollBG/Scroll View/Grid")
                          ->Children();
    EXPECT_EQ(std::ranges::count_if(rows, [](const auto& row) { return row->Active(); }), 2);
    Back();
    Frame(2);
    EXPECT_FALSE(IsShown("PvPModeCenter"));
  }
  for (const char* news : {"free-battle-end", "free-battle"}) {
    practice::RunDebugCommand(server.world, news);
    Frame(3);
    // One side is made a string_view so that the texts are compared; two plain char pointers would
    // compare addresses. The end hides the ranking and a new start shows it again.
    EXPECT_EQ(IsShown("PvPModeLeft"), news == std::string_view("free-battle"));
  }
}

} // namespace
