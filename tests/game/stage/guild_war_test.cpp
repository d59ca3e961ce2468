/*
 * Plays guild war battles in the running stage, from the server's permission to the way out. The
 * fixture brings the war to its battle phase and keeps the server's reply in start; Attack()
 * builds the stage from that reply, and EnterFirstYard() goes on until the first soldiers stand
 * there. A test that changes the reply has to do so before Attack(), and one that changes the
 * defender on the server has to call AskForBattle() again. Monsters are found by the number of
 * their spawn marker, and the server's counters show what the client reported.
 */
#include "protocol/guild/guild_war.h"
#include "combat/monsters/monster_controller.h"
#include "combat/monsters/spawn_manager.h"
#include "engine/widgets/label.h"
#include "kit/look.h"
#include "kit/stage_game.h"
#include "net/ask_once.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "practice/guilds/war.h"
#include "practice/player/starting_kits.h"
#include "practice/world/debug_commands.h"
#include "practice/world/travel/travel.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/guild_war/guild_war_attack.h"
#include "stage/guild_war/guild_war_events.h"
#include "stage/guild_war/guild_war_rules.h"
#include "stage/guild_war/ui_guild_war_data.h"
#include "stage/run/spawn_markers.h"
#include "stage/run/stage_manager.h"
#include "tables/known_ids.h"

namespace {

using enum WorldMap_CM_Protocol;
using enum InGameManager::InGameStatus;
using Start = Receive_Guild_War_Battle_Start;

constexpr std::string_view guildLobby = "Level_GuildLobby_A(KW)";

// The veteran attacks a member of the other guild, starting in the guild's lobby.
class GuildWarGame : public StageGame {
 public:
  void SetUp() override {
    ASSERT_NO_FATAL_FAILURE(TownGame::SetUp());
    practice::SendRegionWarp(server.world, Client(), guildLobbyRegion, {100, 100});
    ASSERT_TRUE(PlayUntil([] { return ActiveScene() == guildLobby && Hero(); }));
    // Advance the war to the battle phase.
    for (int phase = 0; phase < 2; ++phase) practice::RunDebugCommand(server.world, "guild-war");
    AskForBattle();
  }

  // Looks up the first fighter of the enemy guild on the server anew at each call. The result is a
  // reference, so changes to it change what the server will send.
  practice::Player& Defender() {
    practice::Guild& guild = *Client().player->guild.lock();
    return *practice::WarOf(guild)->EnemyOf(guild).fighters[0].player;
  }
  void AskForBattle() {
    // Without this, the wait below would end at once on the former reply when a test asks a second
    // time.
    start.reset();
    Request_Guild_War_Battle_Start request(CM_GUILD_WAR_BATTLE_START);
    // The nickname goes both into the request and into ClickedMember, which a tap on the member
    // would otherwise have set. A later test changes ClickedMember alone to get the battle's
    // report refused.
    request.m_wstrTargetNick = UI_GuildWarData::ClickedMember.nick_name = Defender().nickname;
    AskOnce(request, {std::nullopt, [this](const ::Start& reply) { start = reply; }, Nothing});
    ASSERT_TRUE(PlayUntil([this] { return start.has_value(); }));
  }

  void Attack() {
    // Needs a reply in start, which AskForBattle() has waited for.
    EnterGuildWarBattle(*start);
    ASSERT_TRUE(PlayUntil([] { return Is(Started); }));
    Frame(3);
  }
  // Waits until the hero stands in the first yard.
  void EnterFirstYard() {
    ASSERT_NO_FATAL_FAILURE(Attack());
    Fighter().Object().SetPosition({0, 0, 21.5f});
    // Soldier 301 serves as the sign that the yard has been filled.
    ASSERT_TRUE(PlayUntil([] { return Living(301) != nullptr; }));
  }

  // Waits until the war's scene is shown again.
  static bool IsBackInWar() {
    return PlayUntil([] { return ActiveScene() == "GuildSetting"; });
  }
  static Ref<MonsterController> Living(std::int32_t marker) {
    for (const auto& body : SpawnManager::instance->GetActivateMonster()) {
      const auto monster = body->Get<MonsterController>();
      // A slain monster can still be among the active ones, so IsDie is checked too. An empty
      // result therefore means that it is dead or hasn't come yet.
      if (!monster->IsDie && monster->unitData->spawn_index == marker) return monster;
    }
    return {};
  }
  static void Slay(std::int32_t marker) {
    // A living monster must stand at this marker, because the reference is used unchecked.
    const auto monster = Living(marker);
    Frame(); // the monster may not have started yet
    monster->Killed();
    ASSERT_TRUE(PlayUntil([&] { return monster->IsDie; }));
  }
  static std::int64_t Contribution() { return UserInfo::instance().GetGuildContribution(); }

  // The server's latest permission to attack, empty until it has arrived.
  std::optional<::Start> start;
};

// Separate suites, so that they run at the same time.
using GuildWar = GuildWarGame;
using GuildWarScript = GuildWarGame;
using GuildWarOnAuto = GuildWarGame;
using GuildWarCourt = GuildWarGame;

TEST_F(GuildWarOnAuto, IsWonWithThreeStarsAndLeadsBackToTheWar) {
  EXPECT_FALSE(start->m_myInfo.m_listSkillBook.empty());
  // Read before the battle, so that the check at the end sees only what this victory adds.
  const std::int64_t before = Contribution();
  EnterGuildWarBattle(*start);
  ASSERT_TRUE(PlayUntil([] { return InGameManager::instance != nullptr; }));
  Pass(4);
  Back(); // during the countdown, a pause couldn't be seen
  ASSERT_TRUE(PlayUntil([] { return Is(Started); }));
  EXPECT_EQ(Run().GetScore(), 0);
  CharacterManager::instance->SetMainCharacterControll(true);
  // A battle's clock runs out soon after 179, so 190 is enough for a victory as well as for a
  // timeout. If it isn't won, the message tells how far the hero came.
  ASSERT_TRUE(PlayUntil([] { return Is(Finish); }, 190));
  ASSERT_EQ(Run().GetStageResult(), StageResult::Success) << Fighter().Object().Position().z;

  ASSERT_TRUE(Shows("btn_exit"));
  ExpectGoodLooks();
  EXPECT_EQ(TimesReceived(CM_GUILD_WAR_BATTLE_RESULT), 1);
  EXPECT_EQ(Contribution(), before + 30);
  // The result's buttons take no taps at first, as those would still be meant for the fight.
  Pass(2);
  Tap("btn_exit");
  EXPECT_TRUE(IsBackInWar());
}

TEST_F(GuildWar, TheLeadersDeathFailsItAndCountsForNoDefender) {
  ASSERT_NO_FATAL_FAILURE(EnterFirstYard());
  EXPECT_TRUE(IsShown("UI_InGame/UI/UI_InGameMyTeamStatus"));
  PostInGameEvent(InGameEvent::PlayerDie).param = Ref(Fighter());
  ASSERT_TRUE(Shows("UI_InGamelStageFail"));
  EXPECT_EQ(Run().GetStageResult(), StageResult::Fail);
  // All three are still counted, so the death of the attacker's leader wasn't taken for the death
  // of a defender.
  EXPECT_EQ(FindObject("Area1")->GetBelow<Event_GuildWar_Spawn>()->GetMonsterCount(), 3);
}

// The defending archer deals the most damage.
TEST_F(GuildWarCourt, WhoStandsStillBeforeItsDefendersLivesForSomeTime) {
  constexpr auto archer = static_cast<std::int32_t>(E_CHARACTER::BOW);
  Defender().heroes = {practice::OrdinaryHero(archer, 50)};
  Defender().leader = archer;
  // The reply from SetUp() still describes the former heroes, so the battle has to be asked for
  // again.
  AskForBattle();
  ASSERT_NO_FATAL_FAILURE(Attack());
  Fighter().Object().SetPosition(FindObject("Area3")->Position());
  const auto heroes = [] { return CharacterManager::instance->GetActiveCharacter(false); };
  ASSERT_TRUE(PlayUntil([&] { return !heroes().empty(); }));
  const auto defender = heroes()[0]->Get<UnitController>();
  const auto namesHim = [this](Ref<SceneObject> tag) {
    // Other floating tags may lack this label, so it is tested before its text is read. The
    // nickname only has to be contained in the text.
    const auto name = tag->Find("Base/LabelNickname");
    return name && name->Get<Label>()->Text().find(Defender().nickname) != std::string::npos;
  };
  EXPECT_TRUE(std::ranges::any_of(FindObjectsWithTag("Floating"), namesHim));
  const int health = Fighter().maxHp;
  int worst = 0;
  const auto falls = [&, before = Fighter().hp]() mutable {
    const int now = Fighter().hp;
    worst = std::max(worst, before - std::exchange(before, now));
    return now == 0;
  };
  // The hero has to last for 8 seconds without moving, but must fall within the next 60. The
  // message gives the full health.
  EXPECT_FALSE(PlayUntil(falls, 8)) << health;
  EXPECT_LT(worst, health * 36 / 100);
  EXPECT_TRUE(PlayUntil([] { return Fighter().hp == 0; }, 60));
  EXPECT_FALSE(defender->IsDie);
}

TEST_F(GuildWar, GivenUpItKeepsTheStarsSoFar) {
  std::erase_if(start->m_listDestGuildWarSetting,
                [](const auto& place) { return place.id == UI_GuildWarData::PlayerID; });
  ASSERT_NO_FATAL_FAILURE(EnterFirstYard());
  EXPECT_EQ(Run().GetScore(), 1); // because the member's own hero doesn't defend
  // Tower 2 falls, but this earns no further star: the label below still shows 1.
  Slay(2);
  Frame(3);
  Back();
  ASSERT_TRUE(Shows("ButtonGiveUp"));
  Frame(30);
  Tap("ButtonGiveUp");
  ASSERT_TRUE(Shows("LabelClear"));
  EXPECT_EQ(TextAt("LabelClear"), "Stars won: 1"); // this isn't a victory
  ASSERT_TRUE(Shows("btn_exit"));
  // With a star in hand, giving up is a Draw. The battles that end without one are a Fail.
  EXPECT_EQ(Run().GetStageResult(), StageResult::Draw);
  EXPECT_EQ(TextAt("Destroyed/LabelValue"), "12%");
  // The back key does nothing for about the first 4 seconds of a result, so 4.5 is just past that.
  Pass(4.5);
  Back();
  EXPECT_TRUE(IsBackInWar());
}

TEST_F(GuildWar, TheClockEndsItAndARefusedReportLeavesAWayOut) {
  ASSERT_NO_FATAL_FAILURE(Attack());
  // The report will now name somebody who isn't in the war, which makes the server refuse it.
  UI_GuildWarData::ClickedMember.nick_name = "Nobody";
  Run().SetPlayTime(179);
  ASSERT_TRUE(Shows("UI_InGamelStageFail", 3));
  EXPECT_EQ(Run().GetStageResult(), StageResult::Fail);
  // With the war over as well, there is no war window to return to, and the exit must lead to the
  // lobby.
  Client().player->guild.lock()->warState = GuildWarState::ENDED;
  PostInGameEvent(InGameEvent::ClickedButtonExit);
  EXPECT_TRUE(PlayUntil([] { return ActiveScene() == guildLobby && Hero(); }));
}

TEST_F(GuildWar, TheExitLeadsToTheWarForAsLongAsItLasts) {
  ASSERT_NO_FATAL_FAILURE(Attack());
  const auto leave = [] {
    EventManager::instance().ExcuteEvent(eEventMainKey::EMK_INGAME, InGameEvent::ClickedButtonExit);
  };
  leave();
  // The first request ends without an answer. The player must stay in the stage, no second request
  // may follow by itself, and the next exit has to ask again.
  GiveUpAsking(CM_GUILD_WAR_PARTICIPATION_INFO);
  Frame(5);
  EXPECT_EQ(TimesReceived(CM_GUILD_WAR_PARTICIPATION_INFO), 1);
  ASSERT_EQ(ActiveScene(), "Stage_GuildWar");

  leave();
  EXPECT_TRUE(IsBackInWar());
}

TEST_F(GuildWarScript, SoldiersComeBackUntilTheirTowerFalls) {
  ASSERT_NO_FATAL_FAILURE(EnterFirstYard());
  Slay(101);
  Slay(201);
  // Too early for any return: soldiers stay away for more than 4 seconds.
  EXPECT_FALSE(PlayUntil([] { return Living(101) != nullptr; }, 4));
  Slay(301); // the next soldier there reuses the first one's object from the pool
  Slay(2);
  EXPECT_TRUE(PlayUntil([] { return Living(101) && Living(301); }, 9));
  // Soldier 201 belongs to tower 2. It was slain before 301, so by the time 301 is back it would
  // have been due as well.
  EXPECT_FALSE(Living(201));
}

TEST_F(GuildWarScript, WhoStandsBeforeATowerAndHoldsAttackBringsItDown) {
  ASSERT_NO_FATAL_FAILURE(EnterFirstYard());
  ASSERT_TRUE(PlayUntil([] { return Living(2) != nullptr; }));
  // Enough health to outlast the soldiers and the tower until it falls.
  Fighter().SetUnitHP(1'000'000, 1'000'000);
  SceneObject& hero = Fighter().Object();
  hero.SetPosition(Living(2)->Object().Position() - forward * 2.8f); // as near as the soldier allows
  // Without rotation the hero looks forward, towards the tower 2.8 ahead of him.
  hero.SetRotation(noRotation);
  Press("UI_InGameAction/Attack");
  EXPECT_TRUE(PlayUntil([] { return !Living(2); }, 20));
  Release();
}

TEST_F(GuildWarScript, AYardWaitsForTheLivingAndSurvivesStrayDeaths) {
  ASSERT_NO_FATAL_FAILURE(Attack());
  // The copy stays behind when the hero enters. As long as it counts as living, the yard may not
  // lock.
  const auto straggler = CharacterManager::dic_characters["Straggler"] = Fighter().Object().Copy();
  FindObject("Area1")->Get<GuildWarStageArea>()->OnStart();
  Fighter().Object().SetPosition({0, 0, 21.5f});
  StageManager& stage = *StageManager::instance;
  EXPECT_FALSE(PlayUntil([&] { return stage.isAreaLock; }, 1));
  straggler->Get<UnitController>()->IsDie = true;
  ASSERT_TRUE(PlayUntil([&] { return stage.isAreaLock; }, 1));

  // One hit kills two soldiers. The first kill ends the closing of the door.
  for (int i = 0; i < 2; ++i) stage.KillMonster(Fighter().Object());
  // Monster 1 must still appear, although two deaths were reported at once and neither belongs to
  // a monster of this yard.
  EXPECT_TRUE(PlayUntil([] { return Living(1) != nullptr; }, 1));
}

TEST_F(GuildWarScript, ADefenceWithAGapStartsNoBattle) {
  start->m_listDestGuildWarSetting.erase(start->m_listDestGuildWarSetting.begin());
  // A reference to the live value, while before is a copy. If the battle were taken in despite the
  // gap, the two would differ.
  const auto& enemy = UserInfo::instance().attack_guild_war_enemy;
  const auto before = enemy;
  EnterGuildWarBattle(*start);
  EXPECT_EQ(enemy, before);
}

// No battle uses these rules, so the test passes them the scene's markers.
TEST_F(GuildWarScript, TheOtherRulesScoreAndEndInTheirOwnWay) {
  using enum InGameGuildWar::GW_MON_TYPE;
  struct Mode : InGameGuildWar {
    using InGameGuildWar::InGameGuildWar;
    // Only notes the end, so that the real stage keeps running and can serve all three plays.
    void GameFinish(StageResult) override { isOver = true; }
    bool isOver = false;
  };
  struct Step {
    std::int32_t killed, score;
    bool isOver = false;
  };
  ASSERT_NO_FATAL_FAILURE(Attack());
  // The type_identity argument carries no data. It only tells the lambda which rule to build.
  const auto play = [&]<class Rule>(std::type_identity<Rule>, std::initializer_list<Step> steps) {
    Mode mode(Run());
    Rule rule(mode);
    // The first entry spells out std::pair, because the type of the whole list is deduced from it.
    for (const auto& [type, name] : {std::pair{tower, "Tower1"}, {tower, "Tower4"}, {boss, "Boss1"}})
      rule.RegisterSwpawnInfo(type, *FindObject(name)->template Get<Spawn_Info>());
    rule.CheckScore();
    for (const auto& [killed, score, isOver] : steps) {
      // The hero's own object is passed as the slain one, with its spawn_index set to the marker
      // in question.
      Fighter().spawn_index = killed;
      rule.RegisterKilledMonster(Fighter().Object());
      EXPECT_EQ(std::pair(Run().GetScore(), mode.isOver), std::pair(score, isOver)) << killed;
    }
  };
  // Each tower and the boss give one star: 1 makes 1, 4 makes 2, 10001 makes 3 and ends it. Marker
  // 7 isn't registered and changes nothing.
  play(std::type_identity<FirstRuleDataContainer>(), {{1, 1}, {7, 1}, {4, 2}, {10001, 3, true}});
  // The boss alone is worth 2 and ends the battle at once.
  play(std::type_identity<FirstRuleDataContainer>(), {{10001, 2, true}});
  // Here the score starts at 0 again, although the play before ended with 2. One tower and the
  // boss together make 2.
  play(std::type_identity<SecondRuleDataContainer>(), {{7, 0}, {1, 1}, {10001, 2, true}});
}

TEST_F(GuildWar, WhoIsOutOfTheGuildMeanwhileStillGetsOut) {
  ASSERT_NO_FATAL_FAILURE(Attack());
  // The server removes him from the guild in the middle of the battle, so the exit can't lead back
  // to the war.
  practice::LeaveGuild(server.world, *Client().player);
  PostInGameEvent(InGameEvent::ClickedButtonExit);
  EXPECT_TRUE(PlayUntil([] { return ActiveScene() == guildLobby && Hero(); }));
}

} // namespace
