// Skills of heroes. The server hits with the first section of a skill when it is cast; the client requests
// each further section. Effects other than damage belong to SkillFeatures.
#include "practice/field/hero_attacks.h"
#include "practice/field/monsters.h"
#include "practice/field/steering.h"
#include "practice/file_order.h"
#include "practice/shared_tables.h"
#include "practice/world/party/party.h"
#include "practice/world/quests/quests.h"
#include "protocol/field/damage_kinds.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/kinds/fight_rules.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// Families of skills.
constexpr std::int32_t counterAttack = 3310, explosionArrow = 3404, supportingFire = 3407, chainArrow = 3410,
                       iceFog = 3507, judgment = 3513;
constexpr float arrowSpeed = 10;
constexpr float cloudDistance = 2.5f; // distance from the caster at which clients show fog and thunder

// Seconds to the first section and between sections, for skills whose hits the server times.
struct Timing {
  double first = 0, gap = 0;
};
constexpr Timing blasts{1, 1}, volleys{0.9, 0.3}, thunder{1, 0.3};
constexpr std::size_t mostChainLinks = 4;

auto& SkillFeatures() {
  static InFileOrder<SkillFeature::Hooks> features;
  return features;
}

// The last skill that the client's hero has cast.
struct Casting {
  std::uint16_t skillId = 0;
  std::size_t section = 0; // last section that has hit
  double countersUntil = 0; // end of his counter stance, as a value of WorldClient::played
};

// When each of the client's skills can be cast again, as a value of WorldClient::played.
struct Cooling : std::map<std::uint16_t, double> {};

struct LateStrike {
  double wait = 0;
  std::uint32_t heroId = 0;
  std::uint16_t skillId = 0;
  std::size_t section = 0;
  Reach reach;
  std::uint32_t markedId = 0; // the hits happen around this target, wherever it has gone; 0: none
};
struct LateStrikes : std::vector<LateStrike> {};

std::uint32_t Tenths(const HeroAttack& attack) {
  return static_cast<std::uint32_t>(std::lround(attack.CoolTime() * 10));
}

void SendCast(const HeroAttack& attack) {
  for (const auto& [file, feature] : SkillFeatures()) {
    if (feature.cast) feature.cast(attack);
  }
}

void SendStruck(const HeroAttack& attack, std::span<const CSPACKET_SKILLSTRUCK> hits) {
  for (const auto& [file, feature] : SkillFeatures()) {
    if (feature.struck) feature.struck(attack, hits);
  }
}

void StrikeLater(const HeroAttack& attack, Timing timing, const Reach& reach, std::uint32_t markedId = 0) {
  const auto skillId = static_cast<std::uint16_t>(attack.row.reference_id);
  for (std::size_t section = 0; section < attack.row.hitCount.size(); ++section) {
    if (attack.row.hitCount[section] == 0) return;
    attack.zone.place.Of<LateStrikes>().push_back({timing.first + double(section) * timing.gap,
                                                   attack.hero.objectId, skillId, section, reach, markedId});
  }
}

// Casts the skill. Refuses it and returns `nullopt` if the hero is dead, or if the skill isn't ready.
template <class Request>
std::optional<HeroAttack> Begin(Zone& zone, WorldClient& client, const Request& request) {
  constexpr double leeway = 1; // seconds by which a client may be early
  const auto attack = AttackOf(zone, client, request);
  double& ready = client.Of<Cooling>()[request.skillID];
  if (!attack || client.played + leeway < ready || !SpendGauge(zone, attack->hero, request.skillID)) {
    Receive_SkillAttack refusal(FIELD_SM_SKILLATTACK);
    refusal.info = {client.player->location.objectId, request.pos, request.pos, request.dir, request.skillID};
    refusal.result = 1;
    zone.world.Send(client, refusal);
    return {};
  }
  ready = client.played + attack->CoolTime();
  client.Of<Casting>() = {request.skillID};
  CountFor(zone.world, *client.player, eQuestIdTutorial::USE_SKILL_THRICE);
  if (skillTable.Row(request.skillID).skill_grade == 0)
    CountFor(zone.world, *client.player, eQuestIdTutorial::USE_SKILL_SPECIAL);
  return attack;
}

void Cast(WorldService& world, WorldClient& client, Place& place, const Request_SkillAttack& request) {
  Zone zone(world, place);
  auto attack = Begin(zone, client, request);
  if (!attack) return;
  Receive_SkillAttack cast(FIELD_SM_SKILLATTACK);
  cast.info = {attack->hero.objectId, request.pos,     request.newPos,
               request.dir,           request.skillID, Tenths(*attack)};
  zone.SendToWatchers(attack->hero.objectId, cast);
  SendCast(*attack);
  const std::int32_t group = attack->Group();
  if (group == iceFog || group == judgment) attack->from = Ahead(request.pos, request.dir, cloudDistance);
  if (group == counterAttack) {
    client.Of<Casting>().countersUntil = client.played + attack->Status().seconds;
  } else if (group == judgment) {
    StrikeLater(*attack, thunder,
                {attack->from, request.dir, attack->row.range, float(attack->row.hitAngle[0])});
  } else {
    attack->Show(attack->StrikeAround(0));
  }
}

// Answers the first attack on a hero who waits to counter. Ignores damage over time.
void Counter(Zone& zone, ZoneObject& target, Blow& blow) {
  WorldClient* client = blow.ignoresDefence ? nullptr : zone.ClientOf(target.objectId);
  if (!client || client->played >= client->Of<Casting>().countersUntil) return;
  Casting& stance = client->Of<Casting>();
  stance.countersUntil = 0;
  const auto hero = zone.HeroOf(*client);
  const auto* row = hero ? HeroAttack::FindRow(*hero, stance.skillId) : nullptr;
  if (!row) return; // the client has changed to a hero of another class
  blow.knock = Knock::None;
  zone.place.Of<LateStrikes>().push_back(
      {0, target.objectId, stance.skillId, 0, {target.position, target.direction, row->range}});
}

// The request's position is where the section hits. For a rain of arrows, that is away from the hero.
void StrikeOn(WorldService& world, WorldClient& client, Place& place, const Request_SkillStrike& request) {
  Zone zone(world, place);
  Casting& casting = client.Of<Casting>();
  const auto hero = zone.HeroOf(client);
  const auto* row = hero ? HeroAttack::FindRow(*hero, request.skillID) : nullptr;
  if (!row || hero->Hp() == 0 || casting.skillId != request.skillID) return;
  const HeroAttack attack{zone, *hero, *row, request.pos, request.dir};
  attack.Show(attack.StrikeAround(++casting.section));
}

// Heals the hero and the members of his party who stand in the thunder, with each of its hits.
void HealAllies(const HeroAttack& thunder, const Reach& reach) {
  const float health = float(thunder.hero.MaxHp()) * healthFromThunder * (1 + thunder.DamageBonus());
  const auto party = PartyOf(*thunder.hero.player);
  for (const auto& other : HeroesIn(thunder.zone, reach)) {
    if (other->objectId == thunder.hero.objectId || (party && PartyOf(*other->player) == party))
      Heal(thunder.zone, *other, health);
  }
}

void LandLateStrikes(Zone& zone, double seconds) {
  auto& waiting = zone.place.Of<LateStrikes>();
  for (LateStrike& strike : std::exchange(waiting, {})) {
    if ((strike.wait -= seconds) > 0) waiting.push_back(strike);
    const auto hero = strike.wait <= 0 ? zone.Find<ZoneHero>(strike.heroId) : nullptr;
    if (!hero) continue;
    if (const auto marked = zone.Find(strike.markedId)) strike.reach.from = marked->position;
    const HeroAttack attack{zone, *hero, HeroAttack::RowOf(*hero, strike.skillId), strike.reach.from,
                            strike.reach.direction};
    attack.Show(attack.StrikeAll(attack.EnemiesIn(strike.reach), strike.section));
    if (attack.Group() == judgment) HealAllies(attack, strike.reach);
  }
}

// The message that starts a rain or a chain of arrows contains the first hits. An explosion hits when its
// arrow has arrived.
void CastAt(WorldService& world, WorldClient& client, Place& place,
            const Request_SkillArcher_Target& request) {
  Zone zone(world, place);
  const auto attack = Begin(zone, client, request);
  if (!attack) return;
  const bool reaches = attack->ArrowReaches(request.targetID);
  const Reach around{reaches ? zone.Find(request.targetID)->position : request.pos, request.dir,
                     attack->row.range};
  const std::int32_t group = attack->Group();

  Receive_SkillArcher_Target cast(FIELD_SM_SKILL_ARCHER_TARGET);
  cast.info = {attack->hero.objectId, request.pos,     request.dir,
               request.skillID,       Tenths(*attack), reaches ? request.targetID : 0};
  // The client shows this health if a blast leaves the target out.
  if (const auto monster = zone.Find<ZoneMonster>(cast.info.targetID)) cast.info.hp = monster->hp;
  if (const auto hero = zone.Find<ZoneHero>(cast.info.targetID)) cast.info.hp = hero->Hp();
  std::vector<CSPACKET_SKILLSTRUCK> hits;
  if (group == explosionArrow) {
    const double flight = Distance(request.pos, around.from) / arrowSpeed;
    if (reaches) StrikeLater(*attack, {blasts.first + flight, blasts.gap}, around, request.targetID);
  } else if (reaches || group != chainArrow) {
    auto enemies = attack->EnemiesIn(around);
    if (group == chainArrow) enemies.resize(std::min(enemies.size(), mostChainLinks));
    hits = attack->StrikeAll(enemies, 0);
  }
  for (const CSPACKET_SKILLSTRUCK& hit : hits) {
    if (hit.objectID != request.targetID) {
      cast.lst_targets.push_back(hit);
    } else {
      std::tie(cast.info.damageType, cast.info.damage, cast.info.hp, cast.info.lstElementDamage) =
          std::tie(hit.damageType, hit.damage, hit.hp, hit.lstElementDamage);
    }
  }
  zone.SendToWatchers(attack->hero.objectId, cast);
  SendCast(*attack);
  SendStruck(*attack, hits);
}

void CastAhead(WorldService& world, WorldClient& client, Place& place,
               const Request_SkillArcher_NonTarget& request) {
  Zone zone(world, place);
  const auto attack = Begin(zone, client, request);
  if (!attack) return;
  Receive_SkillArcher cast(FIELD_SM_SKILL_ARCHER);
  cast.info = {attack->hero.objectId, request.pos, request.dir, request.skillID, Tenths(*attack)};
  zone.SendToWatchers(attack->hero.objectId, cast);
  SendCast(*attack);
  if (attack->Group() == supportingFire)
    StrikeLater(*attack, volleys,
                {request.pos, request.dir, attack->row.range, float(attack->row.hitAngle[0])});
}

// Makes all skills ready, because the client may forget their cooling times when its scene changes.
void CoolAll(WorldService&, WorldClient& client) {
  client.Of<Cooling>().clear();
}

const FightFeature counters({.soften = Counter});
const ZoneFeature lateStrikes({.live = LandLateStrikes});
const WorldFeature skills([](WorldService& world) {
  world.OnEntry(CoolAll);
  world.On(FIELD_CM_SKILLATTACK, Cast);
  world.On(FIELD_CM_SKILLSTRIKE, StrikeOn);
  world.On(FIELD_CM_SKILL_ARCHER_TARGET, CastAt);
  world.On(FIELD_CM_SKILL_ARCHER, CastAhead);
});

} // namespace

SkillFeature::SkillFeature(Hooks hooks, std::source_location where) {
  SkillFeatures().emplace(FileOf(where), hooks);
}

void ShortenCooldowns(const Zone& zone, const ZoneHero& hero) {
  WorldClient* client = zone.ClientOf(hero.objectId);
  if (!client) return;
  for (auto& [skill, ready] : client->Of<Cooling>()) ready -= secondsSavedByHit;
}

std::int32_t HeroAttack::Group() const {
  const auto* skill = skillTable->GetData(row.reference_id);
  return skill ? skill->skill_group : 0;
}

void HeroAttack::ShowOf(std::uint32_t strikerId, const std::vector<CSPACKET_SKILLSTRUCK>& hits) const {
  SendHits(zone, strikerId, row.reference_id, hits);
  SendStruck(*this, hits);
}

} // namespace practice
