// Fights between heroes: who may attack whom, and how attackers and murderers are punished.
#include "protocol/field/player_kills.h"

#include <set>

#include "practice/castles/castles.h"
#include "practice/chat_service.h"
#include "practice/field/hero_attacks.h"
#include "practice/free_battle/free_battle.h"
#include "practice/guilds/guilds.h"
#include "practice/items/lost_equipment.h"
#include "practice/shared_tables.h"
#include "practice/world/hero/hero_load.h"
#include "practice/world/party/party.h"
#include "practice/world/trade.h"
#include "protocol/field/player_kill.h"
#include "protocol/social/chat_notices.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/kinds/chance.h"
#include "tables/rows/kinds/item_kinds.h"
#include "tables/rows/kinds/killer_penalty.h"

namespace practice {

using enum WorldMap_SM_Protocol;

namespace {

const Table<TableDataSafeZone> safeZones("Kestrix/SafeZone2");
const Table<TableDataPKChinaSystem> penaltiesByTime("Kestrix/PK_china_system");
const Table<TableDataPkLowerStatus> penaltiesByPoints("Kestrix/PK_Lower_status");

enum State : std::uint8_t { innocent, attacker, murderer };

constexpr double attackerSeconds = 30, murdererSeconds = 300;
constexpr std::uint32_t pointsOfMurder = 50;
constexpr std::uint64_t mostGemsLost = 20;

struct Standing {
  static constexpr std::string_view savedAs = "standing";
  void Layout(StateCodec& io) { io(mode, state, secondsLeft, points); }

  std::uint8_t mode = PKM_NORMAL;
  State state = innocent;
  double secondsLeft = 0; // until the hero is innocent again
  std::uint32_t points = 0; // for his murders since he was last innocent
  // Keys of the party's members when the player chose his mode. Not saved, because parties end with the
  // server.
  std::set<std::uint64_t> partners{};
};

Standing& StandingOf(const ZoneHero& hero) {
  return hero.player->Leader().Of<Standing>();
}

// Pairs of attacker and victim, with the seconds for which the victim may hit back without being blamed.
struct FirstBlows : std::map<std::pair<std::uint32_t, std::uint32_t>, double> {};

// Returns true if the position is in the safe zone. All polygons of the table are rectangles.
bool Covers(const TableDataSafeZone& zone, vector2 place) {
  if (zone.lstPoint.empty()) return Distance({zone.circle.x, zone.circle.y}, place) <= zone.circleDistance;
  const auto [left, right] = std::ranges::minmax(zone.lstPoint, {}, [](Vec2 corner) { return corner.x; });
  const auto [front, back] = std::ranges::minmax(zone.lstPoint, {}, [](Vec2 corner) { return corner.y; });
  return place.x >= left.x && place.x <= right.x && place.z >= front.y && place.z <= back.y;
}

template <class Message>
Message About(const ZoneHero& hero, WorldMap_SM_Protocol id) {
  Message message(id);
  message.objectID = hero.objectId;
  return message;
}

// Returns true if the heroes' guilds are at war: their members may kill one another.
bool IsHostile(const Zone& zone, const ZoneHero& hero, const ZoneHero& target) {
  const auto own = hero.player->guild.lock(), other = target.player->guild.lock();
  return own && other && std::ranges::count(HostileGuildsOf(zone.world, *own), other->id) > 0;
}

// Returns true if that player has joined the hero's party after the hero's player chose the attack mode. The
// choice wasn't meant for him.
bool IsNewPartner(const ZoneHero& hero, const Player& other) {
  const auto party = PartyOf(*hero.player);
  return party && party == PartyOf(other) && &other != hero.player.get() &&
         !StandingOf(hero).partners.contains(other.key);
}

// Returns true if the hero's attack mode spares the target, as a member of his party or guild.
bool Spares(const ZoneHero& hero, const ZoneHero& target) {
  const std::uint8_t mode = StandingOf(hero).mode;
  const auto party = PartyOf(*hero.player);
  const auto guild = hero.player->guild.lock();
  return ((mode == PKM_PARTY || mode == PKM_GUILDPARTY) && party && party == PartyOf(*target.player)) ||
         (mode == PKM_GUILDPARTY && guild && guild == target.player->guild.lock()) ||
         (mode == PKM_PK && IsNewPartner(hero, *target.player));
}

void SendStanding(Zone& zone, const ZoneHero& hero) {
  auto change = About<Receive_Hero_PKState_Changed>(hero, FIELD_SM_PKSTATE_CHANGED);
  change.pkState = StandingOf(hero).state;
  zone.SendToAll(change);
}

void SendMode(Zone& zone, const ZoneHero& hero) {
  auto change = About<Receive_Hero_PkMode>(hero, FIELD_SM_HERO_PKMODE);
  change.pkMode = StandingOf(hero).mode;
  zone.SendToAll(change);
}

// Sends the points first, because the client also stores them as the time. The second message corrects that.
void SendPenalty(Zone& zone, const ZoneHero& hero) {
  if (WorldClient* client = zone.ClientOf(hero.objectId)) {
    Receive_PKPoint_Change points(SM_HERO_PKPOINT_CHANGED);
    points.pkPoint = PenaltyPoints(hero.player->Leader());
    zone.world.Send(*client, points);
  }
  Receive_Hero_CNPkTime_Changed time(SM_HERO_CNPKTIME_CHANGED);
  time.nObjectID = hero.objectId;
  time.nPKTime = PenaltyTime(hero.player->Leader());
  zone.SendToAll(time);
}

// Marks the hero as attacker or murderer. Each further murder adds to the time; a further attack only
// restarts it.
void Blame(Zone& zone, const ZoneHero& hero, State state, double seconds) {
  Standing& standing = StandingOf(hero);
  if (state < standing.state) return;
  standing.secondsLeft = seconds + PenaltyTime(hero.player->Leader());
  if (std::exchange(standing.state, state) != state) SendStanding(zone, hero);
  if (state != murderer) return;
  standing.points += pointsOfMurder;
  SendPenalty(zone, hero);
}

// Reduces the damage of a murderer. Skips damage over time, since the hit that caused it was reduced already.
void Weaken(Zone& zone, ZoneObject& target, Blow& blow) {
  const auto killer = blow.ignoresDefence ? nullptr : zone.Find<ZoneHero>(blow.attackerId);
  if (!killer) return;
  const Hero& hero = killer->player->Leader();
  const KillerPenalty penalty(penaltiesByTime->GetDatas(), penaltiesByPoints->GetDatas(), PenaltyTime(hero),
                              PenaltyPoints(hero));
  const int lost = zone.Find<ZoneHero>(target.objectId) ? penalty.againstPlayers : penalty.againstMonsters;
  blow.damage *= 1 - static_cast<float>(lost) / certain;
}

// Blames the hero who attacks first. Damage that his equipment reflects counts as an attack, too.
void NoteAttack(Zone& zone, ZoneObject& target, Blow& blow) {
  if (zone.place.region == battleRegion) return; // attacks are allowed in the battle
  const auto from = zone.Find<ZoneHero>(blow.attackerId), to = zone.Find<ZoneHero>(target.objectId);
  if (!from || !to) return;
  auto& blows = zone.place.Of<FirstBlows>();
  if (const auto his = blows.find({to->objectId, from->objectId}); his != blows.end()) {
    his->second = attackerSeconds; // extends the time in which the attacker may hit back
    return;
  }
  blows[{from->objectId, to->objectId}] = attackerSeconds;
  if (StandingOf(*to).state == innocent && !IsHostile(zone, *from, *to))
    Blame(zone, *from, attacker, attackerSeconds);
}

// Takes an item that isn't worn from a hero who is being punished. Returns its id, or 0 if he loses nothing.
std::uint64_t LoseEquipment(Zone& zone, WorldClient& client) {
  Hero& hero = client.player->Leader();
  const auto spare = std::ranges::find_if(
      hero.bag.pieces, [&hero](const auto& entry) { return hero.bag.IsSpare(entry.second); });
  if (PenaltyTime(hero) == 0 || spare == hero.bag.pieces.end()) return 0;
  const CSPACKET_EQUIPITEMINFO lost = hero.bag.pieces.extract(spare).mapped();
  KeepLost(zone.world, client, lost);
  return lost.uniqueID;
}

// Gives the winner a copy of a killed bot's weapon, with a small chance. The copy is bound to the winner,
// because he could sell copies for crystals on the market. Returns an empty record if the winner gets
// nothing.
CSPACKET_EQUIPITEMINFO TakeWeapon(Hero& winner, const Player& loser) {
  constexpr float chance = 3000;
  const auto weapon = static_cast<std::int32_t>(loser.Leader().bag.WornOn(ItemKind::WEAPON).itemID);
  if (loser.hasClient || weapon == 0 || !RollChance(chance) ||
      WhyNoTrade(winner, {.goods = {ItemAmount(weapon)}}))
    return {};
  CSPACKET_EQUIPITEMINFO& copy = winner.bag.AddPiece(winner.VariantOf(weapon));
  copy.belong = 1;
  return copy;
}

// Gives the winner duel coins, and a few of the loser's red gems. Bots have none to lose: gems are sold for
// money, and bots get up again at once.
void HandOverSpoils(Zone& zone, const ZoneHero& winner, const ZoneHero& loser) {
  using enum WealthType;
  Purse &gains = winner.player->Leader().purse, &losses = loser.player->Leader().purse;
  const std::uint64_t held = loser.player->hasClient ? losses.Amount(Cash) : 0;
  const auto gems = static_cast<std::uint32_t>(std::min(held, mostGemsLost));
  losses.Spend(Cash, gems);
  gains.Add(Cash, gems);
  gains.Add(PKGold, bounty);
  if (WorldClient* client = zone.ClientOf(winner.objectId)) {
    Receive_PK_DropItem_Get gain(SM_HERO_CNPK_DROPITEM_GET);
    gain.info.nickName = loser.player->nickname;
    gain.info.nGetCashB = gems;
    gain.info.equipiteminfo = TakeWeapon(winner.player->Leader(), *loser.player);
    zone.world.Send(*client, gain);
    for (const WealthType currency : {Cash, PKGold}) SendWealth(zone.world, *client, currency);
  }
  if (WorldClient* client = zone.ClientOf(loser.objectId)) {
    Receive_PK_Item_Drop loss(SM_HERO_CNPK_ITEM_DROP);
    loss.info = {winner.player->nickname, gems, LoseEquipment(zone, *client), 0};
    zone.world.Send(*client, loss);
    SendWealth(zone.world, *client, Cash);
  }
}

// Notifies the members of both guilds, wherever they are: with a banner, or with a chat line if the loser's
// guild isn't at war with the killer.
void SendToGuilds(Zone& zone, const ZoneHero& killer, const ZoneHero& victim) {
  using enum Chat_SM_Protocol;
  ChatService& chat = zone.world.chat;
  const std::string &winner = killer.player->nickname, &loser = victim.player->nickname;
  const auto winners = killer.player->guild.lock(), losers = victim.player->guild.lock();
  if (losers && IsHostile(zone, victim, killer)) {
    Receive_ChatSystemGuildWarPkGuildMemberDeath banner(SM_CHAT_SYSTEM_PK_GUILD_MEMBER_DEATH);
    banner.killer = winner;
    banner.killed_member = loser;
    chat.SendToGuild(*losers, banner);
  } else if (losers) {
    ReceiveChatSystemPKKill line(SM_CHAT_SYSTEM_PK_KILL);
    line.killerName = winner;
    line.killedName = loser;
    chat.SendToGuild(*losers, line);
  }
  if (winners) {
    Receive_ChatSystemGuildWarPkGuildMemberKill banner(SM_CHAT_SYSTEM_PK_GUILD_MEMBER_KILL);
    banner.killer = winner;
    banner.dead = loser;
    chat.SendToGuild(*winners, banner);
  }
}

void JudgeKill(Zone& zone, ZoneHero& victim, std::uint32_t killerId) {
  auto& blows = zone.place.Of<FirstBlows>();
  const bool isDefence = blows.contains({victim.objectId, killerId});
  std::erase_if(blows, [id = victim.objectId](const auto& blow) { return blow.first.first == id; });
  const auto killer = zone.Find<ZoneHero>(killerId);
  if (!killer || zone.place.region == battleRegion) return;
  if (!isDefence && StandingOf(victim).state == innocent && !IsHostile(zone, *killer, victim))
    Blame(zone, *killer, murderer, murdererSeconds);
  Receive_PK_Result_Info result(SM_HERO_PK_RESULT);
  result.info = {killerId, victim.objectId, bounty};
  for (const std::uint32_t id : {killerId, victim.objectId}) {
    if (WorldClient* client = zone.ClientOf(id)) zone.world.Send(*client, result);
  }
  // Heroes lose neither gems nor equipment in a war for a castle.
  if (!AreFoesInWar(zone.place, *killer->player, *victim.player)) HandOverSpoils(zone, *killer, victim);
  SendToGuilds(zone, *killer, victim);
}

void Forgive(Zone& zone, double seconds) {
  constexpr std::uint32_t secondsBetweenNews = 10;
  auto& blows = zone.place.Of<FirstBlows>();
  for (auto& [heroes, left] : blows) left -= seconds;
  std::erase_if(blows, [](const auto& blow) { return blow.second <= 0; });
  for (const WorldClient& client : zone.world.ClientsIn(zone.place)) {
    Hero& leader = client.player->Leader();
    Standing& standing = leader.Of<Standing>();
    if (standing.state == innocent) continue;
    const std::uint32_t before = PenaltyTime(leader);
    const bool isForgiven = (standing.secondsLeft -= seconds) <= 0;
    if (isForgiven) {
      standing.state = innocent;
      standing.points = 0;
    }
    const auto hero = zone.HeroOf(client);
    if (hero && isForgiven) SendStanding(zone, *hero);
    if (hero && (isForgiven || before / secondsBetweenNews != PenaltyTime(leader) / secondsBetweenNews))
      SendPenalty(zone, *hero);
  }
}

// Ends the mode that attacks everybody once it would attack a new member of the hero's party.
void SpareNewPartners(Zone& zone, double) {
  for (const WorldClient& client : zone.world.ClientsIn(zone.place)) {
    const auto hero = zone.HeroOf(client);
    const auto party = PartyOf(*client.player);
    const auto isNew = [&hero](const auto& member) { return IsNewPartner(*hero, *member); };
    if (hero && party && StandingOf(*hero).mode == PKM_PK && std::ranges::any_of(party->members, isNew))
      TakeMode(zone, *hero, PKM_GUILDPARTY);
  }
}

// Sends a client its hero's attack mode, state and penalty. After a lost connection, it doesn't take them
// from the hero's record.
void SendOwnStanding(Zone& zone, WorldClient& client) {
  const auto own = zone.HeroOf(client);
  if (!own) return;
  if (StandingOf(*own).mode != PKM_NORMAL) SendMode(zone, *own);
  if (StandingOf(*own).state != innocent) SendStanding(zone, *own);
  if (StandingOf(*own).state == murderer) SendPenalty(zone, *own);
}

void ChooseMode(WorldService& world, WorldClient& client, Place& place, const Request_Hero_PKMode& request) {
  Zone zone(world, place);
  const auto hero = zone.HeroOf(client);
  if (!hero || request.pkMode >= PKM_MAX) return world.Refuse(client, request, Refusal::NotHere);
  TakeMode(zone, *hero, request.pkMode);
}

const FightFeature blame({.soften = NoteAttack, .heroDied = JudgeKill});
const FightFeature penalties({.soften = Weaken});
const ZoneFeature standings({.greet = SendOwnStanding, .live = Forgive});
const ZoneFeature truces({.live = SpareNewPartners});
const WorldFeature playerKills([](WorldService& world) {
  world.On(WorldMap_CM_Protocol::FIELD_CM_HERO_PKMODE, ChooseMode);
});

} // namespace

std::uint32_t PenaltyTime(const Hero& hero) {
  const Standing& standing = hero.Of<Standing>();
  return standing.state == murderer
             ? static_cast<std::uint32_t>(std::ceil(std::max(standing.secondsLeft, 0.0)))
             : 0;
}

std::uint32_t PenaltyPoints(const Hero& hero) {
  return hero.Of<Standing>().points;
}

// If a region has no safe zones, all of it is safe.
bool IsSafe(const Zone& zone, const ZoneHero& hero) {
  auto rows = safeZones->GetDatas();
  std::erase_if(rows, [&zone](const auto* row) { return row->regionCode != zone.place.region; });
  return rows.empty() ||
         std::ranges::any_of(rows, [&hero](const auto* row) { return Covers(*row, hero.position); });
}

std::uint8_t ModeOf(const Hero& hero) {
  return hero.Of<Standing>().mode;
}

std::uint8_t BlameOf(const Hero& hero) {
  return hero.Of<Standing>().state;
}

void TakeMode(Zone& zone, const ZoneHero& hero, std::uint8_t mode) {
  Standing& standing = StandingOf(hero);
  standing.mode = mode;
  standing.partners.clear();
  if (const auto party = PartyOf(*hero.player)) {
    for (const auto& member : party->members) standing.partners.insert(member->key);
  }
  SendMode(zone, hero);
}

void MakePartners(Player& one, Player& other) {
  for (Hero& hero : one.heroes) hero.Of<Standing>().partners.erase(other.key);
  for (Hero& hero : other.heroes) hero.Of<Standing>().partners.erase(one.key);
}

bool MayAttack(const Zone& zone, const ZoneHero& hero, const ZoneHero& target) {
  const std::uint8_t mode = StandingOf(hero).mode;
  if (mode == PKM_NORMAL || &hero == &target || IsSafe(zone, hero) || IsSafe(zone, target)) return false;
  if (Spares(hero, target)) return false;
  // Bots keep the mode of their last war, but attack heroes only in the free battle and in a war for a
  // castle.
  if (!hero.player->hasClient && zone.place.region != battleRegion &&
      !AreFoesInWar(zone.place, *hero.player, *target.player))
    return false;
  if (IsHostile(zone, hero, target)) return true;
  const Standing& standing = StandingOf(target);
  if (IsProtected(hero.player->Leader().Level(), target.player->Leader().Level(), standing.mode,
                  standing.state))
    return false;
  return mode != PKM_BROWNRED || standing.state != innocent;
}

} // namespace practice
