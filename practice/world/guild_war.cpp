// The battles of a guild war. There are no guilds yet: anybody may attack a member of any name, who always
// has the same defence, and the war is over once he has.
#include "protocol/guild/guild_war.h"

#include "features/guild_war/ui_guild_war_data.h"
#include "player/account/hero_class.h"
#include "practice/player/starting_kits.h"
#include "practice/single/single_play.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// The values are sent to the client as the kind of each slot and unit.
enum UnitKind : std::uint16_t { General = 1, Tower, Soldier };

// `PlayerID` takes a slot among the generals but isn't a unit of its own, so `Deploy` leaves it
// out of the list of units.
constexpr std::array<std::uint32_t, 3> generals{20202094, UI_GuildWarData::PlayerID, 10203010};
constexpr std::array<std::uint32_t, 2> towers{20301001, 20301002}, soldiers{20201091, 20201093};
constexpr std::uint32_t unitLevel = 3;
constexpr std::uint32_t wholeDefence = 10000; // hundredths of a percent
// The reward grows evenly with the stars: two of them give 20 contribution, 4000 gold and 10 guild
// points.
constexpr CSPACKET_GUILD_WAR_REWARD rewardOfStar{
    .mMemberContribution = 10, .nMemberGold = 2000, .nMemberGuildPoint = 5};

// `StartBattle` sets `defender` and `EndBattle` takes it away. The last result is kept so that a
// repeated report gets the same answer without a second reward.
struct Attack {
  std::string defender; // none between two battles
  std::string lastDefender;
  std::optional<Receive_Guild_War_Battle_Result> result; // of the last one, for whoever hasn't heard
};

// Describes either side of the battle: the player's leader or the hero made up by `Defender`.
CSPACKET_Guild_Battle_Member FighterOf(const Hero& hero, const std::string& nickname) {
  const auto summary = SummaryOf(hero);
  return {.charType = summary.nCharacter,
          .charLevel = summary.nCharacterLevel,
          .battlePower = static_cast<std::uint32_t>(summary.nBattlePower),
          .nickName = nickname,
          .jobStep = hero.jobStep,
          .m_listEquips = hero.bag.Worn(),
          .m_selectSkill = summary.nUseSkillD,
          .m_listSkill = hero.skills.known,
          .m_listSkillBook = {},
          .m_listStatus = StatsOf(hero)};
}

Hero Defender() {
  constexpr int level = 30;
  Hero hero = NewHero(static_cast<std::int32_t>(E_CHARACTER::SORCERER));
  // A hero's level follows from his experience, so level 30 is set through `totalExp`.
  hero.totalExp = ExpOfLevel(level);
  hero.skills = FirstSkills(hero);
  return hero;
}

// The units take turns in the slots, which count from 1.
void Deploy(Receive_Guild_War_Battle_Start& start, UnitKind kind, std::span<const std::uint32_t> units,
            std::size_t slots) {
  // With two units, slots 1, 2 and 3 get the first, the second and again the first. `units` must
  // not be empty because of the modulo.
  for (std::uint16_t slot = 1; slot <= slots; ++slot)
    start.m_listDestGuildWarSetting.push_back({slot, kind, units[(slot - 1u) % units.size()]});
  for (const auto id : units) {
    if (id != UI_GuildWarData::PlayerID) start.m_listDestGuildWarUnit.push_back({id, kind, 0, unitLevel});
  }
}

void StartBattle(WorldService& world, WorldGuest& guest, const Request_Guild_War_Battle_Start& request) {
  Player& player = *guest.player;
  const std::string& defender = request.m_wstrTargetNick;
  if (defender.empty() || defender == player.nickname)
    return world.Refuse(guest, request, Refusal::NoSuchPlayer);
  // A battle that was started earlier and never reported is replaced here.
  player.Of<Attack>().defender = defender;
  world.Leave(guest); // he comes back when the lobby asks who is there

  Receive_Guild_War_Battle_Start start(SM_GUILD_WAR_BATTLE_START);
  start.m_myInfo = FighterOf(player.Leader(), player.nickname);
  start.m_destInfo = FighterOf(Defender(), defender);
  Deploy(start, Tower, towers, UI_GuildWarData::TOWER_NUM);
  Deploy(start, Soldier, soldiers, UI_GuildWarData::TOWER_NUM);
  Deploy(start, General, generals, generals.size());
  world.Send(guest, start);
}

void EndBattle(WorldService& world, WorldGuest& guest, const Request_Guild_War_Battle_Result& request) {
  const auto& report = request.m_GuildWarAttackResult;
  Attack& attack = guest.player->Of<Attack>();
  // Takes the defender out before anything is checked, so one start allows one reward at most. A
  // report that names somebody else is refused and ends the battle too.
  const std::string defender = std::exchange(attack.defender, {});
  // The client reports a battle again that has already been settled. It gets the stored answer,
  // and the purse stays as it is.
  if (defender.empty() && attack.result && attack.lastDefender == report.enemyNickname)
    return world.Send(guest, *attack.result);
  if (defender.empty() || defender != report.enemyNickname)
    return world.Refuse(guest, request, Refusal::UnknownPlay);

  Receive_Guild_War_Battle_Result result(SM_GUILD_WAR_BATTLE_RESULT);
  // The score comes from the client, so it is limited to the stars that a battle can give.
  const std::uint32_t stars = result.m_nStar = std::min<std::uint32_t>(report.score, allStars);
  constexpr std::uint32_t targets = UI_GuildWarData::TOWER_NUM + generals.size();
  // The sum is limited to the number of targets, so the share can't exceed `wholeDefence`.
  // Multiplying comes before dividing: the other way round, integer division would give 0 until
  // all targets are destroyed.
  result.m_nDestroy = std::min(report.destroyGuard + report.destroyTower, targets) * wholeDefence / targets;

  // Each member pointer serves three records of the same type: the reward of a star, the new
  // totals and the gains.
  constexpr std::pair<WealthType, std::uint64_t CSPACKET_GUILD_WAR_REWARD::*> currencies[] = {
      {WealthType::Gold, &CSPACKET_GUILD_WAR_REWARD::nMemberGold},
      {WealthType::guild_Contribution, &CSPACKET_GUILD_WAR_REWARD::mMemberContribution},
      {WealthType::GuildPoint, &CSPACKET_GUILD_WAR_REWARD::nMemberGuildPoint}};
  Purse& purse = guest.player->Leader().purse;
  // With no stars the loop still runs, because the answer needs the current totals. Both numbers
  // come from what the purse returns. The reward goes to the hero who leads the player now.
  for (const auto& [currency, share] : currencies) {
    const CSPACKET_WEALTHINFO gain = purse.Add(currency, rewardOfStar.*share * stars);
    result.m_Finalinfo.*share = gain.total_value;
    result.m_rewardInfo.*share = gain.add_value;
  }
  // Both are needed to recognise a repeated report and to answer it.
  attack.lastDefender = defender;
  attack.result = result;
  world.Send(guest, result);
}

// Every client hears that the war has ended, whatever battles it has fought.
void TellOfWar(WorldService& world, WorldGuest& guest, const Request_Guild_War_Participation_Info&) {
  Receive_Guild_War_Participation_Info war(SM_GUILD_WAR_PARTICIPATION_INFO);
  war.m_nGuildWarState = static_cast<std::uint32_t>(GuildWarState::ENDED);
  world.Send(guest, war);
}

const WorldFeature guildWar([](WorldService& world) {
  world.On(CM_GUILD_WAR_BATTLE_START, StartBattle);
  world.On(CM_GUILD_WAR_BATTLE_RESULT, EndBattle);
  world.On(CM_GUILD_WAR_PARTICIPATION_INFO, TellOfWar);
});

} // namespace

} // namespace practice
