// Wars between guilds, through a test client.
#include "protocol/guild/guild_war.h"
#include "kit/wire_game.h"
#include "practice/guilds/war.h"
#include "practice/world/debug_commands.h"
#include "practice/world/party/party.h"

using practice::Refusal;
using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;
using enum GuildWarState;

namespace {

// Lets one client's guild, the Lions, go through wars and checks the answers on the wire as well
// as the war inside the server. A war passes from maintenance to battle to its end, by time or by
// the debug command "guild-war", which moves it one phase on per call. Tests that need a battle at
// once therefore run the command twice, and a third call ends the war. Where time matters, the
// clock is set forward and Wait lets the server notice it.
class GuildWarOverTheWire : public WireGame {
 protected:
  GuildWarOverTheWire() : guild(*practice::FoundGuild(server.world, "Lions", Client().player)) {}

  // Names all who are members at this moment, so it has to be built again when someone has joined.
  // Apply does so on each call.
  static Request_Guild_War_Participation Application(const practice::Guild& guild) {
    Request_Guild_War_Participation request(CM_GUILD_WAR_PARTICIPATION);
    for (const auto& member : guild.members) request.m_listUserIdx.push_back(member.player->key);
    return request;
  }
  GuildWarState Apply() {
    return GuildWarState(Ask<Receive_Guild_War_Participation>(Application(guild), SM_GUILD_WAR_PARTICIPATION)
                             .m_nGuildWarState);
  }
  auto Status() {
    return Ask<Receive_Guild_War_Status>(Request_Guild_War_Status(CM_GUILD_WAR_STATUS), SM_GUILD_WAR_STATUS)
        .m_GuildWarStatus;
  }
  // For attacks that should be refused. Those that should succeed send the same request through
  // Ask and wait for its answer.
  Refusal Attack(const std::string& nickname) {
    return RefusalOf(
        About(CM_GUILD_WAR_BATTLE_START, &Request_Guild_War_Battle_Start::m_wstrTargetNick, nickname));
  }

  // Just a reference. The guild belongs to the server's world and has to live there for the whole
  // test.
  practice::Guild& guild;
};

} // namespace

TEST_F(GuildWarOverTheWire, BeginsByItselfOnceALeaderHasApplied) {
  EXPECT_EQ(RefusalOf(Application(guild)), Refusal::NotNow); // too few members
  while (guild.members.size() < 5) SeekGuild(server.world, guild.members[0].player->guild.lock());
  // Applying a second time while waiting is no error and leaves the state as it is.
  for (int choice = 0; choice < 2; ++choice) EXPECT_EQ(Apply(), WAITING); // others can still fight
  // Cancelling leads back to recruitment, from where the guild can apply again. The war below
  // needs that new application.
  EXPECT_EQ(GuildWarState(Ask<Receive_Guild_War_Cancel>(Request_Guild_War_Cancel(CM_GUILD_WAR_CANCEL),
                                                        SM_GUILD_WAR_CANCEL)
                              .m_nGuildWarState),
            RECRUITMENT);
  EXPECT_EQ(Apply(), WAITING);
  // No command is used here: the war finds its opponent and begins in this time. From then on the
  // roster can't be changed.
  Wait(26);
  EXPECT_EQ(RefusalOf(Application(guild)), Refusal::NotNow);
  const auto status = Status();
  EXPECT_EQ(GuildWarState(status.guildWarState), MAINTENANCE);
  EXPECT_EQ(status.endDate - status.startDate, 3600); // duration of the next battle
}

// A guild that bots lead enters a war when a player in it asks to fight. There is one war a day.
TEST_F(GuildWarOverTheWire, ComesToAPlayerWhosePeopleLead) {
  // He leads the Lions alone, so he may leave, and he has to before he can join others.
  LeaveGuild(server.world, *Client().player);
  const auto strongest = practice::GuildsOf(server.world, 1).front();
  JoinGuild(server.world, strongest, Client().player);
  Wait(1);
  // Shows that bots who lead don't enter a war on their own. The one below comes from his request.
  EXPECT_FALSE(practice::WarOf(*strongest));
  player.world.Send(Request_Guild_War_Entry(CM_GUILD_WAR_ENTRY));
  Wait(26);
  const auto war = practice::WarOf(*strongest);
  ASSERT_TRUE(war);
  EXPECT_EQ(war->state, MAINTENANCE);
  EXPECT_TRUE(war->Find(*Client().player));
  // From maintenance to battle, and from battle to the end.
  for (int phase = 0; phase < 2; ++phase) practice::RunDebugCommand(server.world, "guild-war");
  // On the first pass the war that ended stays as it is, and no new one begins on the same day.
  // Then a day goes by, and on the second pass the guild waits for its next war.
  for (const auto state : {ENDED, WAITING}) {
    Wait(1);
    EXPECT_EQ(practice::WarOf(*strongest)->state, state);
    server.world.daysAhead += std::chrono::days(1);
  }
}

TEST_F(GuildWarOverTheWire, CountsEachDefendersLossesOnceAndPaysTheGuild) {
  // The first call begins a war in maintenance, the second one starts its battle.
  for (int phase = 0; phase < 2; ++phase) practice::RunDebugCommand(server.world, "guild-war");
  const auto war = practice::WarOf(guild);
  ASSERT_EQ(war->state, BATTLE);
  const auto rival = war->EnemyOf(guild).fighters[0].player;
  const std::string first = rival->nickname;
  EXPECT_EQ(Attack("Nobody"), Refusal::NotNow);
  // The battle's time is up now, but its state is still BATTLE. The true end is kept and put back,
  // so the checks below meet a running battle again.
  const std::uint64_t end = std::exchange(war->until, server.world.SecondsSince1970());
  EXPECT_EQ(Attack(first), Refusal::NotNow); // the battle only waits for its last duels
  war->until = end;
  // Begun directly on the server, so the rival is under attack without any message from the
  // client.
  BeginDuel(server.world, *war, *Client().player, rival);
  EXPECT_EQ(Attack(first), Refusal::NotNow); // another attack is going on there
  for (const std::uint32_t stars : {2, 1})
    EndDuel(server.world, *war, *Client().player, rival, {stars, 5000});
  // The two duels above were all he had, so even a rival nobody has attacked is refused. The
  // refusal thus concerns him and not the target.
  EXPECT_EQ(Attack(war->EnemyOf(guild).fighters[1].player->nickname), Refusal::NoDuelLeft);

  // Read before the command below, because the guild is paid when the war ends.
  const std::uint64_t gold = guild.gold;
  practice::RunDebugCommand(server.world, "guild-war");
  EXPECT_EQ(war->state, ENDED);
  const auto result =
      Ask<Receive_Guild_War_Result>(Request_Guild_War_Result(CM_GUILD_WAR_RESULT), SM_GUILD_WAR_RESULT)
          .m_GuildWarResult;
  // The same rival lost 2 stars and then 1. His worst loss counts once, which gives 2 and not 3.
  EXPECT_EQ(result.starCnt, 2);
  EXPECT_EQ(std::pair(guild.gold, guild.warsWon), std::pair(gold + result.guild_gold, 1u));
}

TEST_F(GuildWarOverTheWire, UnitsOfHigherLevelsHoldOffMoreAttacksOfBots) {
  // Returns how many attacks on the guild win stars in some wars.
  const auto defeats = [this](std::uint32_t level) {
    for (auto& unit : guild.units) unit.warUnitLevel = level;
    std::ptrdiff_t sum = 0;
    for (int number = 0; number < 6; ++number) {
      // These two calls also lead out of the war that ended in the round before, so all six wars
      // can follow on one day.
      for (int phase = 0; phase < 2; ++phase) practice::RunDebugCommand(server.world, "guild-war");
      const auto war = practice::WarOf(guild);
      // 50 of the battle's 60 minutes pass, so bots make their attacks while it is still on. The
      // command below then ends it.
      SetClock(UniversalNow() + std::chrono::minutes(50));
      Frame(22, 1);
      // Attacks on the guild are listed with the enemies who made them. Those without stars were
      // held off.
      for (const auto& fighter : war->EnemyOf(guild).fighters)
        sum += std::ranges::count_if(fighter.attacks,
                                     [](const auto& attack) { return attack.outcome.stars > 0; });
      practice::RunDebugCommand(server.world, "guild-war");
      EXPECT_EQ(war->state, ENDED);
    }
    return sum;
  };
  // Run first and kept, because each call sets the levels of all units. The outcomes vary, so the
  // test sums six wars and asks for a clear gap: with 40 defeats at level 1, level 5 must have
  // fewer than 30.
  const auto withFirstLevels = defeats(1);
  EXPECT_LT(defeats(5), 0.75 * static_cast<double>(withFirstLevels));
}

TEST_F(GuildWarOverTheWire, ADuelIsCountedForBothEvenIfTheirNamesHaveChanged) {
  for (int phase = 0; phase < 2; ++phase) practice::RunDebugCommand(server.world, "guild-war");
  practice::GuildWar& war = *practice::WarOf(guild);
  practice::GuildWar::Fighter& rival = war.EnemyOf(guild).fighters[0];
  const std::string name = rival.player->nickname;
  Ask(About(CM_GUILD_WAR_BATTLE_START, &Request_Guild_War_Battle_Start::m_wstrTargetNick, name),
      SM_GUILD_WAR_BATTLE_START);
  // Both are renamed while their duel is on. The result below still carries the rival's old name,
  // since the client knows no other.
  rival.player->nickname = "Bori";
  Client().player->nickname = "Aru";
  Request_Guild_War_Battle_Result result(CM_GUILD_WAR_BATTLE_RESULT);
  result.m_GuildWarAttackResult.enemyNickname = name;
  result.m_GuildWarAttackResult.score = 2;
  Ask(std::move(result), SM_GUILD_WAR_BATTLE_RESULT);
  EXPECT_EQ(rival.lost.stars, 2);
  EXPECT_FALSE(rival.isDefending);
  const auto members = Ask<Receive_Guild_War_Participation_Info>(
                           Request_Guild_War_Participation_Info(CM_GUILD_WAR_PARTICIPATION_INFO),
                           SM_GUILD_WAR_PARTICIPATION_INFO)
                           .m_listMyGuildMembers;
  // The list is searched by his new name, and his attack must show the rival's new one.
  const auto self = std::ranges::find(members, "Aru", &CSPACKET_Guild_Member_Summary::nickName);
  ASSERT_NE(self, members.end());
  EXPECT_EQ(self->attack1Nick, "Bori");
}

TEST_F(GuildWarOverTheWire, GoesOnWhileTheComputerSleeps) {
  practice::RunDebugCommand(server.world, "guild-war");
  ASSERT_EQ(guild.warState, MAINTENANCE);
  // The clock jumps as it does after a sleep, past the end of the maintenance. The battle must
  // then begin without a command.
  SetClock(UniversalNow() + std::chrono::minutes(10));
  Wait(11);
  EXPECT_EQ(guild.warState, BATTLE);
}

TEST_F(GuildWarOverTheWire, CountsAnAttackThatEndsJustAfterTheBattle) {
  for (int phase = 0; phase < 2; ++phase) practice::RunDebugCommand(server.world, "guild-war");
  const auto war = practice::WarOf(guild);
  const std::string rival = war->EnemyOf(guild).fighters[0].player->nickname;
  Ask(About(CM_GUILD_WAR_BATTLE_START, &Request_Guild_War_Battle_Start::m_wstrTargetNick, rival),
      SM_GUILD_WAR_BATTLE_START);
  // A battle lasts 3600 seconds, so its time is over now. The war still waits because a duel is
  // open, and it ends once the result below has come.
  SetClock(UniversalNow() + std::chrono::hours(1));
  Wait(12);
  Request_Guild_War_Battle_Result result(CM_GUILD_WAR_BATTLE_RESULT);
  result.m_GuildWarAttackResult.enemyNickname = rival;
  result.m_GuildWarAttackResult.score = 3;
  Ask(std::move(result), SM_GUILD_WAR_BATTLE_RESULT);
  Wait(2);
  EXPECT_EQ(war->state, ENDED);
  const auto won =
      Ask<Receive_Guild_War_Result>(Request_Guild_War_Result(CM_GUILD_WAR_RESULT), SM_GUILD_WAR_RESULT);
  // At least 3, because the bots of the guild may have won stars of their own.
  EXPECT_GE(won.m_GuildWarResult.starCnt, 3);
}

// Clients offer the way to a battle that begins.
TEST_F(GuildWarOverTheWire, AfterALongPauseTheMembersOnlyHearOfItsEnd) {
  practice::RunDebugCommand(server.world, "guild-war");
  Wait(1);
  // Drops the news of the maintenance, so that Await below gets the first news after the pause.
  player.world.TakeLast<Receive_GuildWarInfo>(SM_GUILD_WAR_INFO);
  // Long enough for the whole battle to pass. Had the server told of its start as well, that news
  // would come first and fail the check.
  SetClock(UniversalNow() + std::chrono::hours(2));
  Wait(11);
  const auto news = player.world.Await<Receive_GuildWarInfo>(SM_GUILD_WAR_INFO);
  EXPECT_EQ(GuildWarState(news.guild_war_state), ENDED);
}

TEST_F(GuildWarOverTheWire, EndsWhenOneOfTheGuildsDoes) {
  for (int phase = 0; phase < 2; ++phase) practice::RunDebugCommand(server.world, "guild-war");
  const auto war = practice::WarOf(guild);
  const auto enemy = war->EnemyOf(guild).guild;
  while (!enemy->members.empty()) LeaveGuild(server.world, *enemy->members.back().player);
  const auto info = Ask<Receive_Guild_War_Participation_Info>(
      Request_Guild_War_Participation_Info(CM_GUILD_WAR_PARTICIPATION_INFO), SM_GUILD_WAR_PARTICIPATION_INFO);
  // The client gets the id 0 for a guild that no longer exists, and the war can still be brought
  // to its end.
  EXPECT_EQ(info.m_DestGuildInfo.guildIdx, 0);
  practice::RunDebugCommand(server.world, "guild-war");
  EXPECT_EQ(war->state, ENDED);
}
