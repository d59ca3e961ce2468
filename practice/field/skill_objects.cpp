// Objects that skills leave in a field: the archer's catapult, and the circle of a battle shout.
#include "practice/field/gadgets.h"
#include "practice/field/hero_attacks.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/skill_tables.h"

namespace practice {

namespace {

using enum WorldMap_SM_Protocol;

constexpr std::int32_t catapultGroup = 3413, catapultGimmick = 1101;
constexpr std::int32_t shoutsWithCircle[] = {3304, 3305}; // higher levels of the shout show their own circle

// Shoots at the nearest enemy of its owner, until its time is over or the owner has left.
class Catapult : public ZoneGimmick {
 public:
  explicit Catapult(const HeroAttack& attack)
      : ZoneGimmick(catapultGimmick, attack.from), skill(attack.row), life(LifeOf(attack)) {
    ownerId = attack.hero.objectId;
    direction = attack.direction;
  }

  void Live(Zone& zone, double seconds) override {
    const auto owner = zone.Find<ZoneHero>(ownerId);
    if ((life -= seconds) <= 0 || !owner) return zone.Remove(objectId);
    if ((reload -= seconds) > 0) return;
    reload = reloadSeconds;
    Shoot({zone, *owner, skill, position, direction});
  }

 private:
  static constexpr double reloadSeconds = 2;

  static double LifeOf(const HeroAttack& attack) {
    constexpr float perMillisecond = 0.001f;
    return attack.Status().seconds +
           attack.RuneGain(StatusOptionType::ARCHER_CATAPALT_LIFETIME) * perMillisecond;
  }

  void Shoot(const HeroAttack& attack) const {
    const auto enemies = attack.EnemiesIn({position, direction, skill.range});
    const auto hit = enemies.empty() ? std::nullopt : attack.Strike(enemies.front(), 0);
    if (hit) attack.ShowOf(objectId, {*hit});
  }

  const TableDataSkillLevelUp& skill;
  double life, reload = reloadSeconds;
};

// Shows the circle. Clients remove it without a message.
void ShowCircle(const HeroAttack& attack) {
  Receive_SectorNewBuff circle(FIELD_SM_SECTOR_NEWOBJECT_BUFF);
  circle.buffInfo.pos = attack.from;
  circle.buffInfo.ownerID = attack.hero.objectId;
  circle.buffInfo.range = attack.row.range;
  circle.buffInfo.duration = static_cast<std::uint32_t>(attack.Status().seconds * 1000);
  attack.zone.SendToWatchers(attack.hero.objectId, circle);
}

void Leave(const HeroAttack& attack) {
  if (attack.Group() == catapultGroup) attack.zone.Add(std::make_shared<Catapult>(attack));
  if (std::ranges::count(shoutsWithCircle, attack.row.reference_id)) ShowCircle(attack);
}

const SkillFeature skillObjects({.cast = Leave});

} // namespace

} // namespace practice
