// Effects of buffs: they hold, slow, hurt and heal, and change the damage that their bearers deal and take.
#include "practice/field/buffs.h"

#include "practice/field/hero_attacks.h"
#include "practice/field/monsters.h"
#include "practice/player/hero_stats.h"
#include "practice/shared_tables.h"
#include "practice/world/hero/mounts.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/kinds/chance.h"
#include "tables/rows/kinds/state_attribute.h"

namespace practice {

using enum WorldMap_SM_Protocol;
using enum StateAttribute;

namespace {

using States = std::initializer_list<StateAttribute>;
// FREEZE is in both lists: it holds its bearer and also hurts him every second.
constexpr States holding{STUN, FREEZE, GROGGY}, hurting{POISON_DOT, BLEEDING, FREEZE, ELECTRIC};
// HP_UP_VALUE adds points, while the states in `healthRates` add shares. `raisingHealth` joins
// both, to tell when a changed maximum must be sent.
constexpr States running{TARISMAN_INCREASE_MOVESPEED},
    striking{INCREASE_ATTACK_SPD, TARISMAN_INCREASE_ATK_SPD}, healthRates{TARISMAN_INCREASE_HP, HEALTH},
    raisingHealth{HP_UP_VALUE, TARISMAN_INCREASE_HP, HEALTH};
// Without this limit, slowing buffs that add up to the whole speed would stop their bearer or turn
// his speed negative.
constexpr float slowest = 0.1f; // share of the usual speed
// Compared with a buff's full length, not with what is left: a buff of 60 seconds counts as long
// until its end.
constexpr double longBuffSeconds = 60;
constexpr double outlivesDeathSeconds = 3600; // buffs from items that last for hours don't end with one death

struct RunningBuff : Buff {
  bool Has(States states) const {
    return std::ranges::any_of(states, [this](StateAttribute state) {
      return std::ranges::count(buffTable.Row(id).statusID, static_cast<std::int32_t>(state)) > 0;
    });
  }

  // The giver and the waiting `next` aren't saved, so a weaker buff that waits is gone after
  // loading.
  void Layout(StateCodec& io) { io(id, seconds, value, age); }

  double age = 0;
  std::optional<Buff> next{}; // rest of a weaker one of the same kind, which runs afterwards
};
using RunningBuffs = std::map<std::uint16_t, RunningBuff>;

// Long buffs are saved. Their time only passes while the player plays.
struct HerosBuffs : RunningBuffs {
  static constexpr std::string_view savedAs = "buffs";
  void Layout(StateCodec& io);
};
using MonstersBuffs = std::map<std::uint32_t, RunningBuffs>;

// Serves both directions. It works on a copy, so that saving leaves the short buffs running. Only
// reading replaces the hero's buffs.
void HerosBuffs::Layout(StateCodec& io) {
  RunningBuffs lasting = *this;
  std::erase_if(lasting, [](const auto& entry) { return entry.second.seconds < longBuffSeconds; });
  io(lasting);
  // Other functions look up the row of each buff without checking, so saved ids that the table
  // doesn't know must go first.
  std::erase_if(lasting, [](const auto& entry) { return !buffTable->GetData(entry.first); });
  if (io.Reads()) RunningBuffs::operator=(std::move(lasting));
}

// Returns null if the object has no buffs. A hero takes his buffs along from place to place.
RunningBuffs* BuffsOf(const Zone& zone, std::uint32_t objectId) {
  if (const auto hero = zone.Find<ZoneHero>(objectId)) return &hero->player->Leader().Of<HerosBuffs>();
  auto& monsters = zone.place.Of<MonstersBuffs>();
  return monsters.contains(objectId) ? &monsters[objectId] : nullptr;
}

// For loops whose body may start or end buffs: these change the map itself, while the copy stays
// valid. An object without buffs gives an empty map.
RunningBuffs CopyOfBuffs(const Zone& zone, std::uint32_t objectId) {
  const RunningBuffs* buffs = BuffsOf(zone, objectId);
  return buffs ? *buffs : RunningBuffs();
}

// A buff counts once, even if it has several of the states.
float Sum(const RunningBuffs& buffs, States states) {
  float sum = 0;
  for (const auto& [id, buff] : buffs) sum += buff.Has(states) ? buff.value : 0;
  return sum;
}

// Starts the buff, or restarts it if it is active. If a hero has two buffs of one kind, the stronger one
// counts until its end. The weaker one then counts for the rest of its time. If several weaker ones wait,
// only the one that ends last follows. Returns false if a stronger buff stays active instead of the new one.
bool Start(RunningBuffs& buffs, const Buff& buff) {
  RunningBuff started{buff};
  const auto found = buffs.find(buff.id);
  // A buff whose time is over may still be in the map until the next update. It is then treated as
  // if it weren't there.
  if (found != buffs.end() && found->second.age < found->second.seconds) {
    RunningBuff& running = found->second;
    const double left = running.seconds - running.age;
    if (buff.value < running.value && buff.seconds < longBuffSeconds) {
      // Say the running buff has value 30 and 6 seconds left. A new one with value 20 and 15
      // seconds waits for its remaining 9 seconds, unless a longer rest is already waiting.
      const double rest = buff.seconds - left;
      if (rest > (running.next ? running.next->seconds : 0))
        running.next = buff, running.next->seconds = rest;
      return false;
    }
    // The waiting buff keeps its end. If it had 5 seconds to run after the 6 that are left, and
    // the new buff takes 8, then 5 + 6 - 8 = 3 seconds remain for it.
    if (running.next) {
      started.next = running.next;
      started.next->seconds += left - buff.seconds;
    } else if (buff.value >= running.value) {
      // The replaced buff itself becomes the one that waits: with 6 seconds left and a new buff of
      // 4, it returns for 2 seconds.
      started.next = Buff{running.id, left - buff.seconds, running.value, running.giverId};
    }
    // No time remains for it if the new buff lasts as long or longer.
    if (started.next && started.next->seconds <= 0) started.next.reset();
    // Long buffs come from items: the player has paid for the whole time of both.
    started.value = std::max(buff.value, running.value);
  }
  buffs[buff.id] = started;
  return true;
}

// Returns a share of the usual speed to add to 1, negative when slowing prevails. Callers apply
// the lower limit.
float RunningGain(const RunningBuffs& buffs) {
  return (Sum(buffs, running) - Sum(buffs, {SLOW})) / whole;
}

float Sum(const Zone& zone, std::uint32_t objectId, States states) {
  return Sum(CopyOfBuffs(zone, objectId), states);
}

// `bearer` is a ZoneObject or a HeroLocation.
CSPACKET_BUFFINFO Record(const auto& bearer, const RunningBuff& buff) {
  // The message carries the value once per status of the row that isn't zero, and at least once.
  // The time left is rounded up: 2.3 seconds become 3.
  const auto& statuses = buffTable.Row(buff.id).statusID;
  const auto count = std::ranges::count_if(statuses, [](std::int32_t status) { return status != 0; });
  return {.objectID = bearer.objectId,
          .pos = bearer.position,
          .dir = bearer.direction,
          .buffID = buff.id,
          .durationTime = static_cast<std::uint32_t>(std::ceil(buff.seconds - buff.age)),
          .value = std::vector(std::max<std::size_t>(count, 1), buff.value),
          .attackerID = buff.giverId};
}

// Updates speeds and health after that buff has started or ended.
void Settle(Zone& zone, std::uint32_t objectId, const RunningBuff& changed) {
  // The demon form is tested by its id, because AbilitiesOf takes its speeds from DemonBloodGain
  // and not from the buff's states.
  const bool changesPace = changed.Has(running) || changed.Has(striking) || changed.id == demonFormBuff;
  if (changed.Has({SLOW}) || changed.Has(raisingHealth) || changesPace) SettleAbilities(zone, objectId);
}

// Applies one second of healing or damage. Healing needs no message, because the client calculates it itself.
void Tick(Zone& zone, std::uint32_t objectId, const RunningBuff& buff) {
  if (const auto hero = zone.Find<ZoneHero>(objectId); hero && hero->Hp() > 0 && buff.Has({HEAL_DOT}))
    hero->SetHp(hero->Hp() + static_cast<std::uint32_t>(buff.value));
  if (!buff.Has(hurting)) return;
  // Ignoring defence makes Weigh return early. Otherwise the attacker's gains would count again,
  // though Afflict has already derived this value from the damage of the hit.
  const auto hit =
      ApplyDamage(zone, objectId, {.attackerId = buff.giverId, .damage = buff.value, .ignoresDefence = true});
  if (!hit) return;
  Receive_UserBuffStruck tick(FIELD_SM_USERBUFF_STRUCK);
  tick.buffStruck = {objectId, buff.id, 0, static_cast<std::int32_t>(hit->damage), hit->hp, buff.giverId};
  zone.SendToWatchers(objectId, tick);
}

void Age(Zone& zone, std::uint32_t objectId, double seconds) {
  // Healing ends this many seconds late, or the client's last heal would be missing.
  constexpr double healingGrace = 0.25;
  // The copy also keeps `next`, which is needed after EndBuff has removed the original.
  for (const auto& [id, before] : CopyOfBuffs(zone, objectId)) {
    RunningBuffs* present = BuffsOf(zone, objectId);
    if (!present || !present->contains(id)) continue; // the tick of another buff has ended this one
    const double age = (*present)[id].age += seconds;
    // A tick is due when the age passes a full second: from 0.9 to 1.1 it ticks, from 1.1 to 1.3
    // it doesn't. One update gives at most one tick per buff.
    if (std::floor(age) > std::floor(before.age)) Tick(zone, objectId, before);
    if (age < before.seconds + (before.Has({HEAL_DOT}) ? healingGrace : 0)) continue;
    // The old buff must end first: the next one has the same id, so ending afterwards would remove
    // it instead.
    EndBuff(zone, objectId, id);
    if (before.next) GiveBuff(zone, objectId, *before.next);
  }
}

void AgeAll(Zone& zone, double seconds) {
  auto& monsters = zone.place.Of<MonstersBuffs>();
  // Entries are removed here and not when a buff ends, because the loop below runs over this map.
  // Ending a buff only empties the inner map, which leaves the loop's iterators valid.
  std::erase_if(monsters,
                [&zone](const auto& entry) { return entry.second.empty() || !zone.Find(entry.first); });
  for (const auto& [objectId, buffs] : monsters) Age(zone, objectId, seconds);
  for (const auto& hero : zone.All<ZoneHero>()) Age(zone, hero->objectId, seconds);
}

// Lets a hero's buffs run out while he isn't in a field. In towns, the client ends them without a message. In
// single play, time only passes for buffs that raise experience or gold.
void AgeElsewhere(WorldService& world, WorldClient& client, double seconds) {
  // In a field, AgeAll already counts the time, which would otherwise pass twice as fast.
  if (client.place && client.place->Kind() == PlaceKind::Field) return;
  auto& buffs = client.player->Leader().Of<HerosBuffs>();
  for (auto& [id, buff] : buffs) buff.age += client.place || buff.Has({ADD_EXP, ADD_GOLD}) ? seconds : 0;
  const auto isOver = [](const auto& entry) { return entry.second.age >= entry.second.seconds; };
  // The maximum health may have fallen with the buffs that ran out.
  if (std::erase_if(buffs, isOver) > 0 && client.place) SendHealth(world, client);
}

void EndAtDeath(Zone& zone, std::uint32_t objectId) {
  for (const auto& [id, buff] : CopyOfBuffs(zone, objectId)) {
    // The full length decides, so an item's buff of an hour survives even with seconds left. A
    // weaker buff that waits behind an ended one is dropped with it.
    if (buff.seconds < outlivesDeathSeconds) EndBuff(zone, objectId, id);
  }
}

// Returns a hero's stats for conditions, from equipment and talismans. Returns nothing for monsters.
HeroStats::Sums StatsOf(const Zone& zone, std::uint32_t objectId) {
  const auto hero = zone.Find<ZoneHero>(objectId);
  if (!hero) return {};
  HeroStats::Sums sums = HeroStats(hero->player->Leader()).totals;
  // Buffs count like equipment here: each adds its value to every stat in its row.
  for (const auto& [id, buff] : CopyOfBuffs(zone, objectId)) {
    for (const std::int32_t stat : buffTable.Row(id).statusID) sums[stat] += buff.value;
  }
  return sums;
}

// The attacker's gains multiply and the target's defence divides. Gains that add up to `whole`
// double the damage, and defence of that sum halves it. At least 1 point remains, so defence alone
// can't cancel a hit.
void Weigh(Zone& zone, ZoneObject& target, Blow& blow) {
  if (blow.ignoresDefence) return;
  const auto own = [&](States states) { return Sum(zone, blow.attackerId, states); };
  const auto his = [&](States states) { return Sum(zone, target.objectId, states); };
  blow.damage *= 1 + own({ATTACKDAMAGE, ATK_DAM_BUFF, TARISMAN_INCREASE_DAMAGE}) / whole;
  blow.damage /= 1 + his({DEFENCE, INCREASE_DEF, TARISMAN_INCREASE_DEF}) / whole;
  blow.damage = std::max(blow.damage, 1.0f);
}

void SendBuffsOnLoad(Zone& zone, WorldClient& client) {
  SendBuffs(zone.world, client);
  // The hero may have brought buffs along from elsewhere, and those who see him need the speeds
  // and health that follow from them.
  SettleAbilities(zone, client.player->location.objectId);
}

// Does nothing if a warp has revived the hero since he died.
void EndAtHerosDeath(Zone& zone, ZoneHero& hero, std::uint32_t) {
  if (hero.Hp() == 0) EndAtDeath(zone, hero.objectId);
}

const ZoneFeature buffs({.greet = SendBuffsOnLoad, .live = AgeAll});
const FightFeature buffsInFights({.weigh = Weigh,
                                  .heroDied = EndAtHerosDeath,
                                  .monsterDied = [](Zone& zone, ZoneMonster& monster, ZoneHero*) {
                                    EndAtDeath(zone, monster.objectId);
                                  }});
const WorldFeature elsewhere([](WorldService& world) { world.OnUpdate(AgeElsewhere); });

} // namespace

// Calculates everything anew from the buffs that are present instead of adding or undoing one
// change, so repeated calls do no harm. Dead monsters and unknown ids are skipped.
void SettleAbilities(Zone& zone, std::uint32_t objectId) {
  Receive_AbilityChange change(FIELD_SM_SECTOR_OBJECT_ABILITYCHANGE);
  if (const auto monster = zone.Find<ZoneMonster>(objectId); monster && monster->hp > 0) {
    // Kept in the monster as a factor of its row's speed. Its attack speed and maximum health
    // don't depend on buffs here.
    monster->speedFactor = std::max(1 + RunningGain(CopyOfBuffs(zone, objectId)), slowest);
    change.ability = {objectId, monster->row.movespeed * monster->speedFactor, monster->row.attackspeed,
                      monster->hp, monster->maxHp};
  } else if (const auto hero = zone.Find<ZoneHero>(objectId)) {
    change.ability = AbilitiesOf(*hero);
  } else {
    return;
  }
  zone.SendToWatchers(objectId, change);
}

CSPACKET_OBJ_ABILITY AbilitiesOf(const ZoneHero& hero) {
  Hero& leader = hero.player->Leader();
  const RunningBuffs& own = leader.Of<HerosBuffs>();
  const HeroStats stats(leader);
  const auto transformed = [&](StatusOptionType stat) {
    return own.contains(demonFormBuff) ? DemonBloodGain(leader, stat) / whole : 0;
  };
  const float run = 1 + stats.Share(StatusOptionType::MOV_SPD_RATE) + RunningGain(own) +
                    transformed(StatusOptionType::DEMONFORM_MOVE_SPEED);
  const float strike = 1 + stats.Share(StatusOptionType::ATK_SPD_RATE) + Sum(own, striking) / whole +
                       transformed(StatusOptionType::DEMONFORM_ATTACK_SPEED);
  return {hero.objectId, RunningSpeed(*hero.player) * std::max(run, slowest),
          leader.Class().base_attack_speed * strike, hero.Hp(), hero.MaxHp()};
}

// A stat's number is also looked up as a buff's state. The result is the plain sum of the values,
// which the caller must scale.
float BuffedGain(Hero& hero, StatusOptionType stat) {
  return Sum(hero.Of<HerosBuffs>(), {StateAttribute{static_cast<std::int32_t>(stat)}});
}

// Points come first, then rates apply to the total: 1000 health, 200 points and a rate of a tenth
// give 1320. Fractions are cut off.
std::uint32_t MaxHealth(Hero& hero) {
  const RunningBuffs& buffs = hero.Of<HerosBuffs>();
  const float basis = HeroStats(hero).MaxHp() + Sum(buffs, {HP_UP_VALUE});
  return static_cast<std::uint32_t>(basis * (1 + Sum(buffs, healthRates) / whole));
}

void SendHealth(WorldService& world, WorldClient& client) {
  if (client.place && client.place->Kind() == PlaceKind::Field) {
    Zone zone(world, *client.place);
    return SettleAbilities(zone, client.player->location.objectId);
  }
  // Outside of fields, the hero is shown with full health.
  Receive_Hero_HPChange health(SM_HERO_HPCHANGED);
  health.hp = health.maxHp = MaxHealth(client.player->Leader());
  world.Send(client, health);
}

void GiveBuff(Zone& zone, std::uint32_t targetId, Buff buff) {
  const auto hero = zone.Find<ZoneHero>(targetId);
  const auto monster = zone.Find<ZoneMonster>(targetId);
  // Unknown buffs, dead heroes and monsters that can't be hurt are passed over silently.
  if (!buffTable->GetData(buff.id) || !(hero ? hero->Hp() > 0 : monster && monster->CanBeHurt())) return;
  // BuffsOf returns null for a monster without an entry, and its result is dereferenced next.
  if (monster) zone.place.Of<MonstersBuffs>().try_emplace(targetId);
  RunningBuffs& buffs = *BuffsOf(zone, targetId);
  if (!Start(buffs, buff)) return;
  const RunningBuff started = buffs.at(buff.id);
  Receive_Buff start(FIELD_SM_USERBUFF);
  start.buffInfo = Record(*zone.Find(targetId), started);
  zone.SendToWatchers(targetId, start);
  // HEAL works once, at the start, whereas Tick applies HEAL_DOT every second.
  if (hero && started.Has({HEAL})) hero->SetHp(hero->Hp() + static_cast<std::uint32_t>(buff.value));
  if (monster && started.Has(holding)) monster->Interrupt();
  Settle(zone, targetId, started);
}

void GiveBuff(WorldService& world, WorldClient& client, Place& place, Buff buff) {
  if (place.Kind() == PlaceKind::Field) {
    Zone zone(world, place);
    return GiveBuff(zone, client.player->location.objectId, buff);
  }
  // Here only the player himself is told, and HEAL has no effect. The buff's row must exist, since
  // this path doesn't check it.
  auto& buffs = client.player->Leader().Of<HerosBuffs>();
  if (!Start(buffs, buff)) return;
  const RunningBuff started = buffs.at(buff.id);
  Receive_Hero_Buff start(SM_HERO_BUFF);
  start.buffInfo = Record(client.player->location, started);
  world.Send(client, start);
  if (started.Has(raisingHealth)) SendHealth(world, client);
}

void EndBuff(Zone& zone, std::uint32_t targetId, std::uint16_t buffId) {
  if (!HasBuff(zone, targetId, buffId)) return;
  // The buff must leave the map before Settle, which calculates from those that remain. The
  // extracted copy still tells which abilities it had changed.
  const RunningBuff ended = BuffsOf(zone, targetId)->extract(buffId).mapped();
  Receive_BuffEnd end(FIELD_SM_USERBUFF_END);
  end.endInfo = {targetId, buffId, ended.giverId};
  zone.SendToWatchers(targetId, end);
  Settle(zone, targetId, ended);
}

// A buff counts until it is removed, even if its time is already over.
bool HasBuff(const Zone& zone, std::uint32_t targetId, std::uint16_t buffId) {
  const RunningBuffs* buffs = BuffsOf(zone, targetId);
  return buffs && buffs->contains(buffId);
}

bool IsHeld(const Zone& zone, std::uint32_t objectId) {
  const RunningBuffs* buffs = BuffsOf(zone, objectId);
  return buffs && std::ranges::any_of(*buffs, [](const auto& entry) { return entry.second.Has(holding); });
}

bool HasBuff(Hero& hero, std::uint16_t buffId) {
  return hero.Of<HerosBuffs>().contains(buffId);
}

// Only the first status of a row is compared, and the first match in the table's list wins.
// Returns 0 if there is none, which Afflict takes as no buff.
std::uint16_t BuffWithStatus(std::int32_t statusId) {
  for (const std::int32_t id : buffTable->GetIDList()) {
    if (statusId != 0 && buffTable.Row(id).statusID[0] == statusId) return static_cast<std::uint16_t>(id);
  }
  return 0;
}

SkillStatus::SkillStatus(const TableDataSkillLevelUp& skill)
    : id(skill.status_id),
      chance(static_cast<float>(skill.status_per)),
      value(skill.status_value),
      seconds(skill.status_lifeTime) {}

bool SkillStatus::IsCondition() const {
  constexpr StateAttribute conditions[] = {STUN, SLOW, POISON_DOT, BLEEDING, FREEZE, ELECTRIC};
  return std::ranges::count(conditions, StateAttribute{id}) > 0;
}

void Afflict(Zone& zone, std::uint32_t targetId, SkillStatus status, std::uint32_t attackerId, float damage) {
  if (status.IsCondition()) {
    // A stat's id is the condition's id plus one or two of these offsets.
    enum About { Chance = 1000, Time = 2000, Strength = 3000, Resistance = 100 };
    HeroStats::Sums own = StatsOf(zone, attackerId), his = StatsOf(zone, targetId);
    // Chances are added as points: 30, with 20 from the attacker and 10 resisted, gives 40. Time
    // changes by a share. Strength first gains the attacker's points and then loses the target's
    // share.
    status.chance += own[status.id + Chance] - his[status.id + Chance + Resistance];
    status.seconds *= 1 + (own[status.id + Time] - his[status.id + Time + Resistance]) / whole;
    status.value += own[status.id + Strength];
    status.value *= 1 - his[status.id + Strength + Resistance] / whole;
  }
  RunningBuff buff{{BuffWithStatus(status.id), status.seconds, status.value, attackerId}};
  if (buff.id == 0 || !RollChance(status.chance)) return;
  if (buff.Has(hurting)) {
    if (damage <= 0) return; // the target was immune to the hit
    // Until here, the value of a hurting buff is a share of the hit. A tenth of 333 damage gives
    // 34 per tick; rounding up keeps weak hits from ticking for nothing.
    buff.value = std::ceil(damage * buff.value / whole);
  }
  GiveBuff(zone, targetId, buff);
}

void ShowBuffs(const Zone& zone, WorldClient& client, std::uint32_t objectId) {
  for (const auto& [id, buff] : CopyOfBuffs(zone, objectId)) {
    // A healing buff stays a little beyond its time, when there is no duration left to show.
    if (buff.age >= buff.seconds) continue;
    Receive_Buff running(FIELD_SM_USERBUFF);
    running.buffInfo = Record(*zone.Find(objectId), buff);
    zone.world.Send(client, running);
  }
}

// Sends nothing and settles no abilities, so the caller must see to both if the client needs them.
void EndShortBuffs(Hero& hero) {
  std::erase_if(hero.Of<HerosBuffs>(),
                [](const auto& entry) { return entry.second.seconds < longBuffSeconds; });
}

// Sends the whole list to the hero's own client, even when it is empty.
void SendBuffs(WorldService& world, WorldClient& client) {
  Receive_Hero_Buff_Info list(SM_HERO_BUFF_INFO);
  for (const auto& [id, buff] : client.player->Leader().Of<HerosBuffs>())
    list.lst_buffInfo.push_back(Record(client.player->location, buff));
  world.Send(client, list);
}

} // namespace practice
