// Wars between guilds. Their time passes without players, who find the war in its present state.
#include "practice/guilds/war.h"

#include "engine/base/game_time.h"
#include "practice/calendar.h"
#include "practice/chat_service.h"
#include "practice/shared_tables.h"
#include "practice/single/single_play.h"
#include "practice/world/debug_commands.h"
#include "practice/world/party/party.h"
#include "protocol/guild/guild_war.h"
#include "protocol/social/chat_notices.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/kinds/variable_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;
using enum GuildWarState;

namespace {

// Rewards that HistoryOf computes. Exp and gold depend on the stars alone, so the losing side gets
// them too: 7 stars are worth 350 exp and 7000 gold. Seals go to the winner only.
constexpr std::uint64_t expOfStar = 50, goldOfStar = 1000, sealsOfVictory = 10;
// KeepFighting advances in steps of the first value and reports whenever the elapsed time is a
// multiple of the second. If the second weren't a multiple of the first, some reports would be
// skipped.
constexpr std::uint64_t secondsBetweenDuels = 20, secondsBetweenReports = 600;

// One row for each state that a war itself can have. A guild's warState can also be RECRUITMENT,
// which has no row here.
struct Phase {
  GuildWarState state;
  double seconds;
  GuildWarState next;
  GuildWarState banner; // state in the message, by which the client chooses its banner
};
// Advance walks along `next`, but two of these steps do more than enter a state: the one to
// MAINTENANCE goes through Match, which can fall back to MATCHING, and the one to ENDED goes
// through End, which gives the rewards. ENDED leads to itself and is never scheduled.
constexpr Phase phases[] = {{WAITING, 20, MATCHING, PARTICIPATION},
                            {MATCHING, 5, MAINTENANCE, WAITING},
                            {MAINTENANCE, 600, BATTLE, MATCHING},
                            {BATTLE, 3600, ENDED, BATTLE_START},
                            {ENDED, 0, ENDED, ENDED}};

// The state must have a row, because the result of the search is dereferenced unchecked. So pass
// the state of a war, not that of a guild.
const Phase& PhaseOf(GuildWarState state) {
  return *std::ranges::find(phases, state, &Phase::state);
}

// Takes the id of a row in the table of variables, not the limit itself.
std::size_t LimitOf(std::int32_t limit) {
  return static_cast<std::size_t>(variables.Row(limit).value);
}

// A guild's wars.
struct Wars {
  static constexpr std::string_view savedAs = "wars";
  // Leaves out `latest`, which GoOn sets again from the saved wars.
  void Layout(StateCodec& io) { io(result, ledByBots, drawn, lastBegan); }

  // AllWars owns the war. This pointer becomes empty when the war is removed there and no timer
  // holds it any more.
  std::weak_ptr<GuildWar> latest;
  // A copy, so it can still be requested after Declare has removed the war it came from.
  CSPACKET_Guild_War_History result; // result of the last war that has ended
  std::chrono::local_days ledByBots{}; // last day on which a bot has applied for a war
  std::uint32_t drawn = 0; // draws in this season
  // Begin of the season's last war, in seconds since 1970. Older files don't contain it, which counts as now.
  std::uint64_t lastBegan = std::numeric_limits<std::uint64_t>::max();
};

// In these two states the war has no second guild yet, so whoever handles them must expect
// camps[1].guild to be null.
bool SeeksOpponent(const GuildWar& war) {
  return war.state == WAITING || war.state == MATCHING;
}

// Owns the wars, including ended ones, whose details clients can still request. An ended war stays
// until the guild that declared it declares another.
struct AllWars {
  static constexpr std::string_view savedAs = "guild wars";
  void Layout(StateCodec& io);

  std::vector<std::shared_ptr<GuildWar>> wars;
};

// Serves both saving and loading. The codec gets plain values, so the wars are copied out of their
// pointers first and, when loading, moved into new ones.
void AllWars::Layout(StateCodec& io) {
  std::vector<GuildWar> all;
  for (const auto& war : wars) all.push_back(*war);
  io(all);
  if (!io.Reads()) return;
  for (GuildWar& war : all) {
    // Drops a war that lacks a guild it needs. After the search, functions such as HistoryOf and
    // ReportStars dereference the guilds of both sides without a check.
    if (war.camps[0].guild && (war.camps[1].guild || SeeksOpponent(war)))
      wars.push_back(std::make_shared<GuildWar>(std::move(war)));
  }
}

// Sends the message to all members of both guilds. Those who view the war or fight in it are in no place.
void SendToBothSides(WorldService& world, const GuildWar& war, ReceivePacket& message) {
  for (const GuildWar::Camp& camp : war.camps) {
    // The second side has no guild during the search, yet the declaring guild has to hear of these
    // phases too.
    if (!camp.guild) continue;
    for (const GuildMember& member : camp.guild->members) {
      if (WorldClient* client = world.ClientOf(*member.player)) world.Send(*client, message);
    }
  }
}

void SendInChat(WorldService& world, const GuildWar& war, ChatReceivePacket& message) {
  for (const GuildWar::Camp& camp : war.camps) {
    if (camp.guild) world.chat.SendToGuild(*camp.guild, message);
  }
}

// Declared early because EndPhase calls Advance, which in turn schedules the next EndPhase through
// Enter.
void Advance(WorldService& world, const std::shared_ptr<GuildWar>& war);

// Returns true while a client still fights shortly after the battle's end. The client allows attacks that
// last a few seconds longer than the battle, and their stars have to count.
bool AwaitsDuel(WorldService& world, const GuildWar& war) {
  constexpr std::uint64_t longestWait = 30; // seconds
  // Only a battle waits, and not forever: one that should end at 1000 ends at 1030 at the latest,
  // even if a client is still in a duel.
  if (war.state != BATTLE || world.SecondsSince1970() >= war.until + longestWait) return false;
  return std::ranges::any_of(war.camps, [](const GuildWar::Camp& camp) {
    return std::ranges::any_of(camp.fighters,
                               [](const GuildWar::Fighter& fighter) { return IsInDuel(*fighter.player); });
  });
}

// Ends the phase that began at that time, unless it is over.
void EndPhase(WorldService& world, const std::shared_ptr<GuildWar>& war, GuildWarState state,
              std::uint64_t since) {
  // A timer can't be withdrawn when a war leaves its phase early, as through MoveOn, HurryWar,
  // EnterWar or LeaveWar. It then finds another state here and does nothing. The time is compared
  // as well because MATCHING can follow itself.
  if (war->state != state || war->since != since) return;
  if (!AwaitsDuel(world, *war)) return Advance(world, war);
  // Looks again each second. The delay doesn't shift the times of the war, because Enter counts
  // from the planned end.
  world.After(1, [&world, war, state, since] { EndPhase(world, war, state, since); });
}

void AdvanceInTime(WorldService& world, const std::shared_ptr<GuildWar>& war) {
  // No phase is further from its end than that, unless the clock was wrong when it began.
  war->until = std::min(war->until,
                        world.SecondsSince1970() + static_cast<std::uint64_t>(PhaseOf(war->state).seconds));
  // Copies state and begin now, so that EndPhase can compare them with those the war has later.
  // The copied pointer also keeps the war alive until the timer has run.
  CallAt(world, war->until,
         [&world, war, state = war->state, since = war->since] { EndPhase(world, war, state, since); });
}

// Takes the banner instead of the state of the war, as the two differ: a war that enters WAITING
// is announced as PARTICIPATION, and one that enters MATCHING as WAITING.
void AnnounceState(WorldService& world, const GuildWar& war, GuildWarState banner) {
  Receive_GuildWarInfo update(SM_GUILD_WAR_INFO);
  update.guild_war_state = static_cast<std::uint16_t>(banner);
  SendToBothSides(world, war, update);
  Receive_ChatSystemGuildWarInfo line(Chat_SM_Protocol::SM_CHAT_SYSTEM_GUILD_WAR_INFO);
  line.guild_war_state = update.guild_war_state;
  if (banner != WAITING) SendInChat(world, war, line); // the client has no text for WAITING
}

// Starts a phase at the time when the phase before ended, even if the server was off then. Tells nobody of a
// phase that is over by now, because clients would offer the way to it.
void Enter(WorldService& world, const std::shared_ptr<GuildWar>& war, GuildWarState state) {
  const Phase& phase = PhaseOf(state);
  war->state = state;
  // At this point `until` is still the end of the previous phase, so this line has to come before
  // the next one. If the preparation ended at 1000 and the server returns at 1500, the battle
  // begins at 1000 and KeepFighting makes up for the 500 seconds. If a phase is cut short, `until`
  // lies in the future and the new phase begins now.
  war->since = war->foughtUntil = std::min(war->until, world.SecondsSince1970());
  war->until = war->since + static_cast<std::uint64_t>(phase.seconds);
  // Answers to clients take the state from the guild, so both guilds need a copy of it.
  for (const GuildWar::Camp& camp : war->camps) {
    if (camp.guild) camp.guild->warState = state;
  }
  // ENDED lasts 0 seconds and would always count as over, so it is announced in any case.
  if (state == ENDED || war->until > world.SecondsSince1970()) AnnounceState(world, *war, phase.banner);
  if (state != ENDED) AdvanceInTime(world, war);
}

// Fixes the fighters at this moment. Members who join or are entered later don't fight in this
// war, and those who leave the guild remain in the list.
GuildWar::Camp CampOf(const std::shared_ptr<Guild>& guild) {
  GuildWar::Camp camp{guild, {}};
  for (const GuildMember& member : guild->members) {
    if (member.isEntered) camp.fighters.emplace_back().player = member.player;
  }
  return camp;
}

// Returns true if the guild has lost its last member.
bool IsGone(const GuildWar::Camp& camp) {
  // A side without a guild isn't gone. Otherwise Advance would end each war during its search,
  // when the second side is still empty.
  return camp.guild && camp.guild->members.empty();
}

// The search counts as war too. EnterWar therefore also checks SeeksOpponent to let a leader
// choose again.
bool IsAtWar(Guild& guild) {
  const auto war = WarOf(guild);
  return war && war->state != ENDED;
}

// Returns the weakest guild of bots that has two thirds as many members. If there is none, returns the
// strongest one that has enough fighters. Returns null if there is none at all.
std::shared_ptr<Guild> FindOpponent(WorldService& world, const Guild& guild) {
  std::shared_ptr<Guild> strongest;
  // Goes through the guilds in reverse and remembers each suitable one. The first that is large
  // enough ends the loop; if none is, the last one remembered remains.
  for (const auto& other : GuildsOf(world, guild.world) | std::views::reverse) {
    const bool hasClients = std::ranges::any_of(
        other->members, [](const GuildMember& member) { return member.player->hasClient; });
    // The search itself puts a guild at war, so a guild that comes here through Advance can't be
    // matched with itself.
    if (hasClients || other->members.size() < LimitOf(VariableId::fewestFighters) || IsAtWar(*other))
      continue;
    strongest = other;
    // Multiplies instead of dividing, to avoid rounding. Against a guild of 10 members, 7 are
    // enough (21 >= 20), but 6 are not (18 < 20).
    if (3 * other->members.size() >= 2 * guild.members.size()) break;
  }
  return strongest;
}

// Creates a war with only its first side. The caller has to pass it on to Enter or Match, which
// give it a state and a timer.
std::shared_ptr<GuildWar> Declare(WorldService& world, const std::shared_ptr<Guild>& guild) {
  const auto war = std::make_shared<GuildWar>();
  war->camps[0].guild = guild;
  // Enter takes the earlier of `until` and the present time as the begin, so this makes the first
  // phase begin now.
  war->until = world.SecondsSince1970();
  guild->Of<Wars>().latest = war;
  auto& wars = world.Of<AllWars>().wars;
  // Keeps at most one war per declaring guild. The old one must have ended, because its pending
  // timers hold it themselves and would otherwise continue it.
  std::erase_if(wars, [&guild](const auto& old) { return old->camps[0].guild == guild; });
  wars.push_back(war);
  return war;
}

void Match(WorldService& world, const std::shared_ptr<GuildWar>& war) {
  const auto opponent = FindOpponent(world, *war->camps[0].guild);
  if (!opponent) {
    Receive_ChatSystem_Guild_War_NoMatching line(Chat_SM_Protocol::SM_CHAT_SYSTEM_GUILD_WAR_NOMATCHING);
    line.nGuildKey = war->camps[0].guild->id;
    // The search repeats after each failure, but exchange returns false only the first time, so
    // the guild reads this line once per war.
    if (!std::exchange(war->hasSearchedInVain, true)) SendInChat(world, *war, line);
    // Enters MATCHING anew, which leads back here when its 5 seconds are over, until an opponent
    // is found or the war is ended.
    return Enter(world, war, MATCHING);
  }
  // All members of the opponent fight. This has to happen before CampOf, which picks only entered
  // members.
  for (GuildMember& member : opponent->members) member.isEntered = true;
  opponent->Of<Wars>().latest = war;
  war->camps = {CampOf(war->camps[0].guild), CampOf(opponent)};
  Enter(world, war, MAINTENANCE);
}

// Returns the stars and the share of the defence that this side has lost.
GuildWar::Outcome LossesOf(const GuildWar::Camp& defenders) {
  // Stars are added up, but destruction is averaged over all fighters, including those nobody
  // attacked. If three fighters have lost 2, 1 and 0 stars and 6000, 3000 and 0 of their defence,
  // the result is 3 stars and 3000.
  GuildWar::Outcome sum;
  for (const auto& fighter : defenders.fighters) {
    sum.stars += fighter.lost.stars;
    sum.destroyed += fighter.lost.destroyed;
  }
  const auto count = static_cast<std::uint32_t>(defenders.fighters.size());
  // The maximum prevents a division by zero for a side without fighters.
  return {sum.stars, sum.destroyed / std::max(count, 1u)};
}

// Counts every attack that won a star, even if an earlier attack on the same defender had won more
// and the score didn't change.
std::uint32_t VictoriesOf(const GuildWar::Camp& attackers) {
  std::uint32_t victories = 0;
  for (const auto& fighter : attackers.fighters) {
    for (const auto& attack : fighter.attacks) victories += attack.outcome.stars > 0;
  }
  return victories;
}

// Describes the war as seen by the given guild. Also works during a war, where SendWar uses it for
// the present score. Both sides must have a guild.
CSPACKET_Guild_War_History HistoryOf(WorldService& world, GuildWar& war, const Guild& guild) {
  const GuildWar::Camp& enemy = war.EnemyOf(guild);
  // EnemyOf returns the side opposite to a guild, so the enemy of the enemy is the guild's own
  // side.
  const GuildWar::Camp& own = war.EnemyOf(*enemy.guild);
  const auto opponent = SummaryOf(world, *enemy.guild);
  const auto won = LossesOf(enemy), lost = LossesOf(own);
  // Stars decide, and destruction only breaks a tie: 5 stars with 4000 beat 5 stars with 3500. If
  // both are equal, neither side has won and neither gets seals.
  const bool isWon = std::pair(won.stars, won.destroyed) > std::pair(lost.stars, lost.destroyed);
  return {.opponentGuildIdx = opponent.guildIdx,
          .opponentName = opponent.name,
          .opponentMarkId = opponent.markId,
          .opponentMasterNick = opponent.masterUserNickname,
          .opponentCharType = opponent.masterCharType,
          .opponentCharLevel = opponent.masterCharLevel,
          .score = won.stars,
          .destroy = won.destroyed,
          .winCnt = VictoriesOf(own),
          .starCnt = won.stars,
          .opponentScore = lost.stars,
          .opponentDestroy = lost.destroyed,
          .opponentWinCnt = VictoriesOf(enemy),
          .opponentStarCnt = lost.stars,
          .exp = won.stars * expOfStar,
          .guild_gold = won.stars * goldOfStar,
          .guild_seal = isWon ? sealsOfVictory : 0};
}

void End(WorldService& world, const std::shared_ptr<GuildWar>& war) {
  for (const GuildWar::Camp& camp : war->camps) {
    Guild& guild = *camp.guild;
    const auto& result = guild.Of<Wars>().result = HistoryOf(world, *war, guild);
    // Seals tell who has won, so sealsOfVictory must stay above 0. The begin of the battle has to
    // be read here, because Enter overwrites `since` below.
    CountWar(guild, result.guild_seal > 0, war->since);
    // Adds 1 if stars and destruction are both equal. Each guild counts the draw for itself.
    guild.Of<Wars>().drawn +=
        std::pair(result.score, result.destroy) == std::pair(result.opponentScore, result.opponentDestroy);
    guild.exp += result.exp;
    AddToGuild(world, guild, WealthType::guild_gold, result.guild_gold);
    AddToGuild(world, guild, WealthType::guild_seal, result.guild_seal);
    // Clears the selection, so that nobody is entered in the next war without being chosen again.
    for (GuildMember& member : guild.members) member.isEntered = false;
  }
  // Comes last, so that the result is stored before clients are told that the war has ended.
  Enter(world, war, ENDED);
}

// Picks one of the suitable fighters at random, or returns null if there is none. The condition is
// a plain function pointer, so a lambda passed here can't capture anything.
std::shared_ptr<Player> OneOf(const GuildWar::Camp& camp, bool (*may)(const GuildWar::Fighter&)) {
  std::vector<std::shared_ptr<Player>> players;
  for (const auto& fighter : camp.fighters) {
    if (may(fighter)) players.push_back(fighter.player);
  }
  if (players.empty()) return nullptr;
  // Relies on Random excluding its upper bound, as the index would otherwise be out of range.
  return players[static_cast<std::size_t>(Random(0, static_cast<int>(players.size())))];
}

// Returns the chance that the units in the guild's defence hold off an attack that would win stars. It grows
// with their average level.
float ChanceToHold(const Guild& guild) {
  // Level 1 gives no chance, and each further level on average adds an eighth. Units of levels 2
  // and 4 average 3 and hold in 0.125 * (3 - 1) = 25% of cases. From an average of 9 on, they
  // always hold.
  constexpr float perLevel = 0.125f;
  float sum = 0, count = 0;
  for (const CSPACKET_Guild_War_Setting& place : guild.defence) {
    const auto unit = std::ranges::find(guild.units, place.id, &CSPACKET_Guild_War_Unit::warUnitId);
    if (unit == guild.units.end()) continue; // the attacked member himself, who is no unit
    sum += static_cast<float>(unit->warUnitLevel);
    ++count;
  }
  return count > 0 ? perLevel * (sum / count - 1) : 0;
}

// Has a bot attack a fighter of the other side. If `isOver`, the attack ends at once.
void SendSomebody(WorldService& world, const std::shared_ptr<GuildWar>& war, bool isOver) {
  // Shorter than secondsBetweenDuels, so that a bot's attack is counted before the next one is
  // drawn. Otherwise a bot could exceed its number of attacks.
  constexpr float shortest = 5, longest = 15; // seconds
  const auto side = static_cast<std::size_t>(Random(0, 2));
  const auto attacker = OneOf(war->camps[side], [](const auto& fighter) {
    return !fighter.player->hasClient && fighter.attacks.size() < GuildWar::mostAttacks;
  });
  const auto defender = OneOf(war->camps[1 - side], [](const auto& fighter) {
    // Leaves out those under attack and those with no star left to lose. Players with a client can
    // be chosen, as only the attacker has to be a bot.
    return !fighter.isDefending && fighter.lost.stars < allStars;
  });
  // The side is drawn before looking for fighters, so nothing happens in this step if that side
  // has no bot left to attack, even if the other one has.
  if (!attacker || !defender) return;
  BeginDuel(world, *war, *attacker, defender);
  const float chanceToHold = ChanceToHold(*war->camps[1 - side].guild);
  const bool isHeld = chanceToHold > 0 && Random(0.0f, 1.0f) < chanceToHold;
  // An attack that isn't held can still fail: 0, 1 and 2 stars are equally likely.
  const auto stars = isHeld ? 0u : static_cast<std::uint32_t>(Random(0, 3));
  // Captures the pointers by value, because the war and both players have to exist when this runs
  // seconds later.
  const auto end = [&world, war, attacker, defender, stars] {
    EndDuel(world, *war, *attacker, defender, {stars, stars * 3000});
  };
  isOver ? end() : world.After(Random(shortest, longest), end);
}

void ReportStars(WorldService& world, const GuildWar& war) {
  Receive_ChatSystemGuildWarRegularReport line(Chat_SM_Protocol::SM_CHAT_SYSTEM_GUILD_WAR_REGULAR_REPORT);
  line.guild_name_1 = war.camps[0].guild->name;
  // The stars a guild has won are those the other side has lost, hence the crossed indices.
  line.total_star_1 = static_cast<std::uint16_t>(LossesOf(war.camps[1]).stars);
  line.guild_name_2 = war.camps[1].guild->name;
  line.total_star_2 = static_cast<std::uint16_t>(LossesOf(war.camps[0]).stars);
  SendInChat(world, war, line);
}

void KeepFighting(WorldService& world, const std::shared_ptr<GuildWar>& war) {
  if (war->state != BATTLE) return;
  // Never goes beyond the end of the battle, even if the server returns much later.
  const std::uint64_t now = std::min(world.SecondsSince1970(), war->until);
  while (war->foughtUntil + secondsBetweenDuels <= now) {
    war->foughtUntil += secondsBetweenDuels;
    // True if the next step is due as well, so this one lies in the past. If a battle began at
    // 1000 and it is 1050, the attack of 1020 ends at once and isn't reported, while that of 1040
    // takes its normal time.
    const bool isOver = war->foughtUntil + secondsBetweenDuels <= now;
    // An attack that ended after the battle would be missing in the result.
    SendSomebody(world, war, isOver || now == war->until);
    if (!isOver && (war->foughtUntil - war->since) % secondsBetweenReports == 0) ReportStars(world, *war);
  }
  // Repeats until the check at the top finds that the battle has ended. Steps missed in between
  // are made up for by the loop.
  world.After(secondsBetweenDuels, [&world, war] { KeepFighting(world, war); });
}

void Advance(WorldService& world, const std::shared_ptr<GuildWar>& war) {
  // If a guild has lost all its members, the war ends without result, rewards or an entry in the
  // statistics, since End is skipped.
  if (std::ranges::any_of(war->camps, IsGone)) return Enter(world, war, ENDED);
  const GuildWarState next = PhaseOf(war->state).next;
  if (next == MAINTENANCE) return Match(world, war);
  if (next == ENDED) return End(world, war);
  Enter(world, war, next);
  // Starts at once instead of after the first interval, because the battle may have begun while
  // the server was off.
  if (next == BATTLE) KeepFighting(world, war);
}

// Returns the times of the war. Before the battle, clients count down to its begin.
CSPACKET_Guild_War_Status StatusOf(Guild& guild) {
  CSPACKET_Guild_War_Status status{.guildWarState = static_cast<std::uint32_t>(guild.warState)};
  const auto war = WarOf(guild);
  if (!war) return status;
  const bool isBattle = war->state == BATTLE;
  status.startDate = isBattle ? war->since : war->until;
  // If the preparation ends at 1000, clients get 1000 as the start and 1000 + 3600 = 4600 as the
  // end. During the battle, `until` already is the end.
  status.endDate = war->until + (isBattle ? 0 : static_cast<std::uint64_t>(PhaseOf(BATTLE).seconds));
  return status;
}

std::vector<CSPACKET_Guild_Member_Summary> FightersOf(WorldService& world, const GuildWar::Camp& camp) {
  std::vector<CSPACKET_Guild_Member_Summary> summaries;
  for (const GuildWar::Fighter& fighter : camp.fighters) {
    const GuildMember* member = camp.guild->Find(*fighter.player);
    if (!member) continue; // the player has left the guild
    const auto record = RecordOf(world, *camp.guild, *member);
    CSPACKET_Guild_Member_Summary& summary = summaries.emplace_back();
    summary.userIdx = record.userIdx;
    summary.nickName = record.nickName;
    summary.charType = record.charType;
    summary.charLevel = record.charLevel;
    summary.battlePower = record.battlePower;
    summary.memberGrade = record.memberGrade;
    summary.fightCount = static_cast<std::uint32_t>(fighter.attacks.size());
    summary.isDefence = fighter.isDefending;
    // Fills the fields of one attack. If the fighter hasn't made that many attacks, they keep
    // their initial values.
    const auto set = [&](std::size_t number, auto& nickname, auto& stars, auto& destroyed) {
      if (number >= fighter.attacks.size()) return;
      const auto& [name, outcome, defender] = fighter.attacks[number];
      // Prefers the defender's present nickname. The one stored with the attack serves if there is
      // no player to ask.
      nickname = defender ? defender->nickname : name;
      stars = static_cast<std::uint16_t>(outcome.stars);
      destroyed = outcome.destroyed;
    };
    set(0, summary.attack1Nick, summary.attack1Star, summary.attack1Destroy);
    set(1, summary.attack2Nick, summary.attack2Star, summary.attack2Destroy);
  }
  return summaries;
}

CSPACKET_Guild_Info_Summary SideOf(WorldService& world, const Guild& guild) {
  const auto info = SummaryOf(world, guild);
  return {.guildIdx = info.guildIdx,
          .name = info.name,
          .markId = info.markId,
          .masterUserNickname = info.masterUserNickname,
          .masterCharType = info.masterCharType,
          .masterCharLevel = info.masterCharLevel};
}

// Sends the guild's latest war. Leaves out everything but the state until there is an opponent.
template <class Answer>
void SendWar(WorldService& world, WorldClient& client, Guild& guild, WorldMap_SM_Protocol id) {
  Answer answer(id);
  // Comes from the guild and not from the war, because a guild without a war has a state as well.
  answer.m_nGuildWarState = static_cast<std::uint32_t>(guild.warState);
  const auto war = WarOf(guild);
  if (!war || !war->camps[1].guild || std::ranges::any_of(war->camps, IsGone))
    return world.Send(client, answer);
  const GuildWar::Camp& enemy = war->EnemyOf(guild);
  // Taken from the war by way of the enemy, as in HistoryOf. The fighters come from there, but
  // units and defence are those the guilds have now.
  const GuildWar::Camp& own = war->EnemyOf(*enemy.guild);
  const auto status = StatusOf(guild);
  answer.m_GuildWarHistory = HistoryOf(world, *war, guild);
  answer.m_GuildWarMatchingInfo = {.firstGuildIdx = guild.id,
                                   .firstGuildName = guild.name,
                                   .secondGuildIdx = enemy.guild->id,
                                   .secondGuildName = enemy.guild->name,
                                   .startDate = status.startDate,
                                   .endDate = status.endDate,
                                   .startTime = status.startDate,
                                   .endTime = status.endDate};
  answer.m_MyGuildInfo = SideOf(world, guild);
  answer.m_listMyGuildMembers = FightersOf(world, own);
  answer.m_listMyGuildWarUnit = guild.units;
  answer.m_listMyGuildWarSetting = guild.defence;
  answer.m_DestGuildInfo = SideOf(world, *enemy.guild);
  answer.m_listDestGuildMembers = FightersOf(world, enemy);
  answer.m_listDestGuildWarUnit = enemy.guild->units;
  answer.m_listDestGuildWarSetting = enemy.guild->defence;
  answer.m_nMyMaxBattleCnt = answer.m_nDestMaxBattleCnt = GuildWar::mostAttacks;
  world.Send(client, answer);
}

void AnswerAboutWar(WorldService& world, WorldClient& client,
                    const Request_Guild_War_Participation_Info& request) {
  const auto guild = GuildFor(world, client, request);
  if (!guild) return;
  SendWar<Receive_Guild_War_Participation_Info>(world, client, *guild, SM_GUILD_WAR_PARTICIPATION_INFO);
}

// Also lets the leader change the selection during the search. The old war is then replaced by a
// new one, whose waiting time begins again.
void EnterWar(WorldService& world, WorldClient& client, const Request_Guild_War_Participation& request) {
  const auto guild = GuildFor(world, client, request, GuildGrade::Leader);
  if (!guild) return;
  // If the leader has chosen too many members, only enter the first ones.
  const auto chosen = request.m_listUserIdx | std::views::take(LimitOf(VariableId::mostFighters));
  const auto isChosen = [&chosen](const GuildMember& member) {
    return std::ranges::count(chosen, member.player->key) > 0;
  };
  const auto war = WarOf(*guild);
  const bool choosesAnew = war && SeeksOpponent(*war);
  if ((IsAtWar(*guild) && !choosesAnew) ||
      std::cmp_less(std::ranges::count_if(guild->members, isChosen), LimitOf(VariableId::fewestFighters)))
    return world.Refuse(client, request, Refusal::NotNow);
  // Has to happen before Declare drops the war, because its timer still holds it and would go on
  // searching.
  if (choosesAnew) war->state = ENDED; // ends the search with the old fighters
  // Also clears the members who aren't chosen, so nothing remains of an earlier selection.
  for (GuildMember& member : guild->members) member.isEntered = isChosen(member);
  Enter(world, Declare(world, guild), WAITING);
  SendWar<Receive_Guild_War_Participation>(world, client, *guild, SM_GUILD_WAR_PARTICIPATION);
}

// If a bot leads the guild and a player in it wants to fight, the bot applies for a war once a day.
void ApplyForPlayer(WorldService& world, WorldClient& client, double) {
  const auto guild = client.player->guild.lock();
  if (!guild || guild->Leader().player->hasClient || !guild->MemberOf(*client.player).wantsWar) return;
  auto volunteers = guild->members | std::views::filter(&GuildMember::wantsWar);
  auto& lastDay = guild->Of<Wars>().ledByBots;
  if (lastDay == world.Today() || IsAtWar(*guild) ||
      std::cmp_less(std::ranges::distance(volunteers), LimitOf(VariableId::fewestFighters)))
    return;
  // Set only once the bot really applies. With too few volunteers the guild is checked again at
  // each update. Cancelling the war doesn't allow a second application on the same day.
  lastDay = world.Today();
  for (GuildMember& member : guild->members) member.isEntered = false;
  // Choose the newest members first, or the player might be left out.
  for (GuildMember& member :
       volunteers | std::views::reverse | std::views::take(LimitOf(VariableId::mostFighters)))
    member.isEntered = true;
  Enter(world, Declare(world, guild), WAITING);
}

void LeaveWar(WorldService& world, WorldClient& client, const Request_Guild_War_Cancel& request) {
  const auto guild = GuildFor(world, client, request, GuildGrade::SubLeader);
  if (!guild) return;
  // Cancelling is possible only in WAITING. Once matching has begun, it is refused, even if no
  // opponent has been found.
  if (guild->warState != WAITING) return world.Refuse(client, request, Refusal::NotNow);
  const auto war = WarOf(*guild);
  war->state = ENDED; // ends the search
  // The local pointer keeps the war alive after this, since SendToBothSides needs it below.
  std::erase(world.Of<AllWars>().wars, war);
  guild->Of<Wars>().latest.reset();
  // Set directly, because Enter can't be used for a state without a phase.
  guild->warState = RECRUITMENT;
  Receive_Guild_War_Cancel answer(SM_GUILD_WAR_CANCEL);
  answer.m_nGuildWarState = static_cast<std::uint32_t>(guild->warState);
  world.Send(client, answer);
  Receive_GuildWarInfo update(SM_GUILD_WAR_INFO); // notifies the other members
  update.guild_war_state = static_cast<std::uint16_t>(guild->warState);
  SendToBothSides(world, *war, update);
}

void SendStatus(WorldService& world, WorldClient& client, const Request_Guild_War_Status& request) {
  const auto guild = GuildFor(world, client, request);
  if (!guild) return;
  Receive_Guild_War_Status answer(SM_GUILD_WAR_STATUS);
  answer.m_GuildWarStatus = StatusOf(*guild);
  world.Send(client, answer);
}

void SendResult(WorldService& world, WorldClient& client, const Request_Guild_War_Result& request) {
  const auto guild = GuildFor(world, client, request);
  if (!guild) return;
  Receive_Guild_War_Result answer(SM_GUILD_WAR_RESULT);
  // The last war that has ended, not a current one. SendWar gives the present score.
  answer.m_GuildWarResult = guild->Of<Wars>().result;
  world.Send(client, answer);
}

void MoveOn(WorldService& world, WorldClient& client, const Request_Guild_War_Cheatkey& request) {
  // Each key works in one state only, so a repeated request can't skip the following phase too. In
  // both states the guild has a war, which Advance needs.
  constexpr std::pair<GuildWarState, std::uint32_t> keys[] = {{MAINTENANCE, 10001}, {BATTLE, 10002}};
  const auto guild = GuildFor(world, client, request);
  if (!guild) return;
  if (std::ranges::count(keys, std::pair(guild->warState, request.m_nCheatKey)) == 0)
    return world.Refuse(client, request, Refusal::NotNow);
  Advance(world, WarOf(*guild));
  Receive_Guild_War_Cheatkey answer(SM_GUILD_WAR_CHEATKEY);
  answer.m_GuildWarStatus = StatusOf(*guild);
  world.Send(client, answer);
}

// Debug command: starts the next phase of the guild's war, or the preparation of a new one in which all
// members fight. Creates a guild for a player who has none.
void HurryWar(WorldService& world, WorldClient& client) {
  const auto own = client.player->guild.lock();
  const auto guild = own ? own : FoundGuild(world, "Larkspur", client.player);
  // During the search this also takes one step at a time: from WAITING to MATCHING, and from there
  // to the choice of an opponent.
  if (IsAtWar(*guild)) return Advance(world, WarOf(*guild));
  const std::string joinType = std::exchange(guild->joinType, "A"); // let bots join
  while (guild->members.size() < LimitOf(VariableId::fewestFighters)) SeekGuild(world, guild);
  guild->joinType = joinType;
  for (GuildMember& member : guild->members) member.isEntered = true;
  // Skips WAITING. If no opponent is found, Match enters MATCHING and the search goes on as usual.
  Match(world, Declare(world, guild));
}

const DebugCommand hurry("guild-war", HurryWar);

// Restores after loading what isn't saved with the wars: the guilds' links to them, the guilds'
// states and the timers.
void GoOn(WorldService& world) {
  for (const auto& war : world.Of<AllWars>().wars) {
    for (const GuildWar::Camp& camp : war->camps) {
      if (!camp.guild) continue;
      camp.guild->Of<Wars>().latest = war;
      camp.guild->warState = war->state;
    }
    if (war->state != ENDED) AdvanceInTime(world, war);
    // Returns at once unless there is a battle. In that case it first makes up for the duels
    // missed while the server was off.
    KeepFighting(world, war);
  }
}

const WorldFeature guildWar([](WorldService& world) {
  world.OnReturn(GoOn);
  world.OnUpdate(ApplyForPlayer);
  world.On(CM_GUILD_WAR_PARTICIPATION, EnterWar);
  world.On(CM_GUILD_WAR_PARTICIPATION_INFO, AnswerAboutWar);
  world.On(CM_GUILD_WAR_CANCEL, LeaveWar);
  world.On(CM_GUILD_WAR_STATUS, SendStatus);
  world.On(CM_GUILD_WAR_RESULT, SendResult);
  world.On(CM_GUILD_WAR_CHEATKEY, MoveOn);
});

} // namespace

GuildWar::Fighter* GuildWar::Find(const Player& player) {
  for (Camp& camp : camps) {
    for (Fighter& fighter : camp.fighters) {
      // Compares addresses, so it needs the same Player object that was entered, not a copy.
      if (fighter.player.get() == &player) return &fighter;
    }
  }
  return nullptr;
}

// For callers who know that the player fights in this war. Use Find if that isn't certain, as this
// throws.
GuildWar::Fighter& GuildWar::FighterOf(const Player& player) {
  if (Fighter* fighter = Find(player)) return *fighter;
  throw std::out_of_range(fmt::format("{} doesn't fight in the war", player.nickname));
}

// Returns null if the guild has had no war or has cancelled it. The war returned may have ended
// already, so check its state or use IsAtWar.
std::shared_ptr<GuildWar> WarOf(Guild& guild) {
  return guild.Of<Wars>().latest.lock();
}

std::uint32_t DrawnWarsOf(const Guild& guild) {
  return guild.Of<Wars>().drawn;
}

// Doesn't count draws, which End adds itself. The begin determines whom FightersOfSeason returns.
void CountWar(Guild& guild, bool isWon, std::uint64_t began) {
  ++guild.wars;
  guild.warsWon += isWon;
  guild.Of<Wars>().lastBegan = began;
}

std::vector<std::shared_ptr<Player>> FightersOfSeason(const Guild& guild) {
  return PlayersSince(guild, guild.Of<Wars>().lastBegan);
}

// Resets only the counters. The last result and the begin of the last war remain.
void ForgetWars(Guild& guild) {
  guild.wars = guild.warsWon = guild.Of<Wars>().drawn = 0;
}

void BeginDuel(WorldService& world, GuildWar& war, const Player& attacker,
               const std::shared_ptr<Player>& defender) {
  // Keeps SendSomebody from choosing this defender again until EndDuel clears it, so each
  // BeginDuel needs its EndDuel.
  war.FighterOf(*defender).isDefending = true;
  Receive_GuildWarUserBattleStart update(SM_GUILD_WAR_USER_BATTLE_START);
  update.attacker = attacker.nickname;
  update.defender = defender->nickname;
  SendToBothSides(world, war, update);
  if (!attacker.hasClient && !defender->hasClient) return; // only announce the result
  Receive_ChatSystemGuildWarUserBattleStart line(
      Chat_SM_Protocol::SM_CHAT_SYSTEM_GUILD_WAR_USER_BATTLE_START);
  line.attacker = attacker.nickname;
  line.defender = defender->nickname;
  SendInChat(world, war, line);
}

void EndDuel(WorldService& world, GuildWar& war, const Player& attacker,
             const std::shared_ptr<Player>& defender, GuildWar::Outcome outcome) {
  auto& attacks = war.FighterOf(attacker).attacks;
  attacks.push_back({defender->nickname, outcome, defender});
  GuildWar::Fighter& loser = war.FighterOf(*defender);
  loser.isDefending = false;
  // Keeps the best value of each kind, even from different attacks: 2 stars with 3000 followed by
  // 1 star with 6000 give 2 stars with 6000. So attacking the same defender twice doesn't count
  // twice.
  loser.lost = {std::max(loser.lost.stars, outcome.stars), std::max(loser.lost.destroyed, outcome.destroyed)};
  Receive_GuildWarUserWinLose update(SM_GUILD_WAR_USER_WIN_LOSE);
  update.isSuccess = outcome.stars > 0;
  update.attacker_nick = attacker.nickname;
  update.defender_nick = defender->nickname;
  update.stars = static_cast<std::uint16_t>(outcome.stars);
  update.destroyed_rate = static_cast<std::uint16_t>(outcome.destroyed);
  // Read after the attack was added, so the first one has number 1.
  update.m_nAttackNum = static_cast<std::uint8_t>(attacks.size());
  SendToBothSides(world, war, update);
  Receive_ChatSystemGuildWarUserWinLose line(Chat_SM_Protocol::SM_CHAT_SYSTEM_GUILD_WAR_USER_WIN_LOSE);
  line.isSuccess = update.isSuccess;
  line.attacker_nick = attacker.nickname;
  line.defender_nick = defender->nickname;
  line.stars = update.stars;
  line.destroyed_rate = update.destroyed_rate;
  SendInChat(world, war, line);
}

} // namespace practice
