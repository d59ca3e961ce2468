// Duels of players in a guild's war.
#include "protocol/guild/guild_war.h"

#include "practice/guilds/war.h"
#include "practice/player/starting_kits.h"
#include "practice/single/single_play.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/kinds/status_option_type.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

constexpr std::uint32_t wholeDefence = 10000; // hundredths of a percent
constexpr double mostSeconds = 300; // longest duel; a player who sends no result until then has given up

// Kept with the attacker. StartBattle fills it; whoever ends the duel, GiveUp or EndBattle, first
// takes `war` out of it, so a duel is ended only once.
struct Duel {
  std::weak_ptr<GuildWar> war; // null while the player has no duel
  std::weak_ptr<Player> rival;
  std::string rivalName; // his name at the begin, with which the client reports the result
  std::uint32_t targets = 1; // number of towers and generals that defend him
  // Result of the last duel, until the client has asked for it.
  std::optional<Receive_Guild_War_Battle_Result> result;
  // Grows with each duel, so that the timer of an earlier one can tell that it is out of date.
  int number = 0;
};

CSPACKET_Guild_Battle_Member RecordOf(const Hero& hero, const std::string& nickname) {
  const auto summary = SummaryOf(hero);
  return {.charType = summary.nCharacter,
          .charLevel = summary.nCharacterLevel,
          .battlePower = static_cast<std::uint32_t>(summary.nBattlePower),
          .nickName = nickname,
          .jobStep = hero.jobStep,
          .m_listEquips = hero.bag.Worn(),
          .m_selectSkill = summary.nUseSkillD,
          .m_listSkill = hero.skills.known,
          .m_listSkillBook = BooksOf(hero),
          .m_listStatus = StatsOf(hero)};
}

// Reduces the damage of the defender's side to 12 %. Its skills are made for monsters, and would kill a hero
// in seconds.
void Temper(CSPACKET_Guild_Battle_Member& attacked, CSPACKET_Guild_Battle_Member& striking) {
  // The stat is an addition to a whole of 10,000. The sum is scaled, not the stat: 0 becomes 1,200
  // - 10,000 = -8,800, and 5,000 becomes 1,800 - 10,000 = -8,200.
  constexpr float whole = 10'000, share = 0.12f;
  const auto lower = [](CSPACKET_Guild_Battle_Member& hero, StatusOptionType stat) {
    for (CSPACKET_STATUS_INFO& own : hero.m_listStatus) {
      if (StatusOptionType{own.status_id} == stat) own.value = share * (whole + own.value) - whole;
    }
  };
  lower(attacked, StatusOptionType::PK_DEFENCE);
  lower(striking, StatusOptionType::PK_ATTACK);
}

// Returns the enemy if a member of that guild may attack him, or null.
GuildWar::Fighter* TargetOf(WorldService& world, Guild& guild, const std::string& nickname) {
  const auto war = WarOf(guild);
  // The state only changes once the last duels have ended.
  if (!war || war->state != GuildWarState::BATTLE || world.SecondsSince1970() >= war->until) return nullptr;
  auto& enemies = war->EnemyOf(guild).fighters;
  const auto target =
      std::ranges::find(enemies, world.realm.FindPlayer(guild.world, nickname), &GuildWar::Fighter::player);
  // A fighter can be attacked by one player at a time, and no more once he has lost all his stars.
  // The test for the end of the list must come first, as the others read the fighter.
  const bool isFree = target != enemies.end() && !target->isDefending && target->lost.stars < allStars;
  // Points into the war's own list, so use it within the request only. The duel keeps the player
  // instead.
  return isFree ? &*target : nullptr;
}

void GiveUp(WorldService& world, Player& player) {
  Duel& duel = player.Of<Duel>();
  // The empty braces at the end stand for no stars and nothing destroyed. Without a running duel,
  // or if the war is gone, nothing happens.
  if (const auto war = std::exchange(duel.war, {}).lock())
    EndDuel(world, *war, player, duel.rival.lock(), {});
}

void GiveUpLater(WorldService& world, const std::shared_ptr<Player>& player) {
  // If duel 4 ends after 100 seconds and duel 5 begins at 150, the timer of duel 4 finds number 5
  // at 300 and leaves it alone. If no other duel has begun, GiveUp finds no war and does nothing.
  world.After(mostSeconds, [&world, player, number = player->Of<Duel>().number] {
    if (player->Of<Duel>().number == number) GiveUp(world, *player);
  });
}

void StartBattle(WorldService& world, WorldClient& client, const Request_Guild_War_Battle_Start& request) {
  const auto guild = GuildFor(world, client, request);
  if (!guild) return;
  // Done before the checks, so that they see the war without the old duel. That one is lost even
  // if the new one is refused.
  GiveUp(world, *client.player); // ends a duel that the player has left without a result
  const GuildWar::Fighter* target = TargetOf(world, *guild, request.m_wstrTargetNick);
  if (!target) return world.Refuse(client, request, Refusal::NotNow);
  const auto war = WarOf(*guild);
  Player& player = *client.player;
  const GuildWar::Fighter* attacker = war->Find(player);
  if (!attacker) return world.Refuse(client, request, Refusal::NoEntryLeft);
  if (attacker->attacks.size() >= GuildWar::mostAttacks)
    return world.Refuse(client, request, Refusal::NoDuelLeft);

  Duel& duel = player.Of<Duel>();
  const Guild& enemy = *war->EnemyOf(*guild).guild;
  // Places of type 3 are soldiers, which don't count as targets. A defence of 6 towers, 6
  // soldiers, 2 generals and the member's own place has 15 entries and thus 9 targets.
  const auto soldiers = std::ranges::count(enemy.defence, 3, &CSPACKET_Guild_War_Setting::type);
  // The old number is read before the assignment replaces it. The last result is cleared, or
  // EndBattle could send it again for a later duel with the same rival.
  duel = {.war = war,
          .rival = target->player,
          .rivalName = target->player->nickname,
          .targets = static_cast<std::uint32_t>(std::ssize(enemy.defence) - soldiers),
          .result = {},
          .number = duel.number + 1};
  // Must follow the assignment above, because the timer remembers the number of the duel.
  GiveUpLater(world, client.player);
  Receive_Guild_War_Battle_Start start(SM_GUILD_WAR_BATTLE_START);
  start.m_myInfo = RecordOf(player.Leader(), player.nickname);
  start.m_listMyGuildWarUnit = guild->units;
  start.m_listMyGuildWarSetting = guild->defence;
  const Player& rival = *target->player;
  // A bot is only a copied pattern with a name, so an ordinary hero of its class and level fights
  // in its stead.
  start.m_destInfo = RecordOf(
      rival.hasClient ? rival.Leader() : OrdinaryHero(rival.Leader().heroClass, rival.Leader().Level()),
      duel.rivalName);
  Temper(start.m_myInfo, start.m_destInfo);
  start.m_listDestGuildWarUnit = enemy.units;
  start.m_listDestGuildWarSetting = enemy.defence;
  world.Send(client, start);
  world.Leave(client); // the hero returns when the client requests the lobby's heroes
  BeginDuel(world, *war, player, target->player);
}

// For one star. A hero of level 30 gets 12,000 gold for it, and 24,000 for two.
CSPACKET_GUILD_WAR_REWARD RewardOfStar(const Hero& hero) {
  constexpr std::uint64_t goldPerLevel = 400;
  return {.mMemberContribution = 10,
          .nMemberGold = goldPerLevel * static_cast<std::uint64_t>(hero.Level()),
          .nMemberGuildPoint = 5};
}

void EndBattle(WorldService& world, WorldClient& client, const Request_Guild_War_Battle_Result& request) {
  const auto& report = request.m_GuildWarAttackResult;
  Duel& duel = client.player->Of<Duel>();
  const bool isHis = duel.rivalName == report.enemyNickname;
  // From here on the player has no duel, whatever the report says, so a second report can't be
  // paid again.
  const auto war = std::exchange(duel.war, {}).lock();
  // The client may ask again for a result that it has already got. It receives the stored one,
  // without another reward.
  if (!war && duel.result && isHis) return world.Send(client, *duel.result);
  if (!war) return world.Refuse(client, request, Refusal::UnknownPlay);
  if (!isHis) {
    // A report about someone else ends the running duel without stars.
    EndDuel(world, *war, *client.player, duel.rival.lock(), {});
    return world.Refuse(client, request, Refusal::UnknownPlay);
  }

  Receive_Guild_War_Battle_Result result(SM_GUILD_WAR_BATTLE_RESULT);
  const std::uint32_t stars = result.m_nStar = std::min<std::uint32_t>(report.score, allStars);
  // Multiplied before the division, which drops the remainder: 4 of 9 targets give 40,000 / 9 =
  // 4,444. The client's count is limited to the targets that were there at the begin.
  result.m_nDestroy =
      std::min(report.destroyGuard + report.destroyTower, duel.targets) * wholeDefence / duel.targets;

  constexpr std::pair<WealthType, std::uint64_t CSPACKET_GUILD_WAR_REWARD::*> currencies[] = {
      {WealthType::Gold, &CSPACKET_GUILD_WAR_REWARD::nMemberGold},
      {WealthType::guild_Contribution, &CSPACKET_GUILD_WAR_REWARD::mMemberContribution},
      {WealthType::GuildPoint, &CSPACKET_GUILD_WAR_REWARD::nMemberGuildPoint}};
  Hero& hero = client.player->Leader();
  const CSPACKET_GUILD_WAR_REWARD reward = RewardOfStar(hero);
  // Each pointer to a member names the same field in three records: the reward of a star, the
  // amount gained, and the amount in the purse. The purse is read after the gift, so it includes
  // the gain.
  for (const auto& [currency, share] : currencies) {
    GiveSilently(world, *client.player, {ItemAmount(currency, reward.*share * stars)});
    result.m_Finalinfo.*share = hero.purse.Amount(currency);
    result.m_rewardInfo.*share = reward.*share * stars;
  }
  duel.result = result;
  world.Send(client, result);
  EndDuel(world, *war, *client.player, duel.rival.lock(), {stars, result.m_nDestroy});
}

const WorldFeature duels([](WorldService& world) {
  world.On(CM_GUILD_WAR_BATTLE_START, StartBattle);
  world.On(CM_GUILD_WAR_BATTLE_RESULT, EndBattle);
});

} // namespace

bool IsInDuel(Player& player) {
  // Also false if the war itself no longer exists, even though nobody has ended the duel.
  return !player.Of<Duel>().war.expired();
}

} // namespace practice
