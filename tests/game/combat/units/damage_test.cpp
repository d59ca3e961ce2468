/*
 * Checks how the damage of an attack is worked out, how lasting conditions such as poison, slow
 * and freeze run on a unit, and which targets a weapon's area takes. The three test groups are
 * aliases of one fixture, which supplies the hero and helpers such as Spawn, Stats, Afflict, Blow
 * and Wait. Where a test changes a value that has a lower and an upper limit, it sets both to the
 * same number, so that chance has no say and exact results can be compared. Conditions are judged
 * by letting time pass and then reading the hit points, the state or the remaining attribute.
 */
#include "combat/units/unit_weapon_area.h"
#include "core/pools/pool_manager.h"
#include "kit/fight_game.h"

namespace {

using enum StateAttribute;
using Damage = FightGame;
using StateAttributes = FightGame;
using WeaponArea = FightGame;

constexpr int slime = 1, lizardGuard = 8, sealedKing = 12,
              arrowTower = 13; // a slime has 110 HP and a defence of 2

// Skill and critical damage multiply the attack, and the defence is taken off once at the end: 20
// * 1.5 * 1.5 - 2 = 43. Taking it off first would give 18 * 2.25 = 40.5. The skill's 5000 counts
// as 50%.
TEST_F(Damage, AHeroAddsSkillAndCriticalHitBeforeTheDefence) {
  UnitData &attacker = *hero->unitData, &target = *Spawn(slime).unitData;
  EXPECT_FLOAT_EQ(attacker.GetDamage(1, target, 0, 0), 20 - 2);
  attacker.dic_skillInfo[7].adddmg_per = 5000;
  EXPECT_FLOAT_EQ(attacker.GetDamage(1, target, 0.5f, 7), 20 * 1.5f * 1.5f - 2);

  // GetDamage itself uses up the immunity, so it isn't a pure calculation: the same call gives 0
  // first and 18 afterwards.
  target.IsImmune = true;
  EXPECT_EQ(attacker.GetDamage(1, target, 0, 0), 0);
  EXPECT_EQ(attacker.GetDamage(1, target, 0, 0), 18); // the immunity ends after one attack

  Stats(*hero).minAttackDamage = Stats(*hero).maxAttackDamage = 20.9f;
  EXPECT_EQ(hero->TakeHit({hero->unitData, hero->Object(), 0, false}).damage, 20); // truncated, not rounded
}

TEST_F(Damage, AMonsterHitsHarderTheFurtherItStandsAboveItsTarget) {
  MonsterController& monster = Spawn(slime);
  Stats(monster).minAttackDamage = Stats(monster).maxAttackDamage = 100;
  Stats(*hero).defencePoint = 30;
  // The level multiplies the attack in steps before the defence of 30 is taken off: level 4 gives
  // 100 * 1.5 - 30 = 120, level 6 gives 100 * 2 - 30 = 170, and level 21 gives 100 * 4 - 30 = 370.
  // Level 3 still has a factor of 1.
  for (const auto& [levels, damage] :
       {std::pair{3, 70}, {4, 120}, {6, 170}, {15, 220}, {20, 270}, {21, 370}}) {
    monster.unitData->statusData->unitLevel = levels;
    EXPECT_FLOAT_EQ(monster.unitData->GetDamage(1, *hero->unitData, 0, 0), static_cast<float>(damage))
        << levels;
  }
}

TEST_F(Damage, AHeroIsSparedByWhatHeWearsAgainstTheMonstersKind) {
  StatusData& stats = *hero->unitData->statusData;
  // After these three lines the hero's numbers are taken from baseStatus.status, so what the test
  // writes there counts.
  stats.unitStatus.reset();
  stats.unitType = UnitDataType::PLAYER;
  stats.status_data_type = eStatusData_Type::WEB;
  stats.baseStatus.status.commonMonsterReduceHitDamage = 25;
  stats.baseStatus.status.boss_reduceHitDamage = 40;
  // The kind of monster chooses which reduction applies, in whole percent: the slime's 100 lose
  // 25, the sealed king's lose 40.
  for (const auto& [kind, damage] : {std::pair{slime, 75.0f}, {sealedKing, 60.0f}}) {
    MonsterController& monster = Spawn(kind);
    // With equal levels the attack gets no bonus for a higher level, which would otherwise hide
    // the reduction.
    monster.unitData->statusData->unitLevel = stats.unitLevel;
    Stats(monster).minAttackDamage = Stats(monster).maxAttackDamage = 100;
    EXPECT_FLOAT_EQ(monster.unitData->GetDamage(1, *hero->unitData, 0, 0), damage) << kind;
  }
}

TEST_F(Damage, AHeroResistsCriticalHits) {
  StatusData& stats = *hero->unitData->statusData;
  stats.unitStatus.reset();
  stats.unitType = UnitDataType::PLAYER;
  stats.status_data_type = eStatusData_Type::WEB;
  // This is a reference into the hero's own data, so the resistances set further down count at the
  // next hit.
  Status_Info_Player& own = stats.baseStatus.status;
  MonsterController& monster = Spawn(slime);
  Stats(monster).criticalChance = 1;
  Stats(monster).minCriticalDamage = Stats(monster).maxCriticalDamage = 0.5f;
  const auto critical = [&] {
    return hero->TakeHit({monster.unitData, monster.Object(), 0, false}).critical;
  };
  EXPECT_FLOAT_EQ(critical(), 0.5f);
  own.criticalpDamageRegist = 0.2f;
  EXPECT_FLOAT_EQ(critical(), 0.3f);
  // Resistance to the damage is subtracted, 0.5 - 0.2 = 0.3. This one works against the chance
  // instead: 1.1 exceeds the monster's chance of 1, so there is no critical hit left to weaken.
  own.criticalpPercentageRegist = 1.1f;
  EXPECT_EQ(critical(), 0);
}

TEST_F(Damage, AHerosChanceOfACriticalHitCountsWhateverTheMonsterDoes) {
  using enum E_MonsterState;
  Stats(*hero).criticalChance = 1;
  Stats(*hero).minCriticalDamage = Stats(*hero).maxCriticalDamage = 1;
  for (const E_MonsterState state : {IDLE, CHASE, STUN, KNOCKDOWN}) {
    MonsterController& monster = Spawn(slime);
    monster.stateMgr->ChangeState(state);
    Blow(monster);
    // A critical damage of 1 doubles the attack, so 2 * 20 - 2 = 38 of the 110 points are lost.
    // Each state gets a fresh slime, which starts with full health.
    EXPECT_EQ(monster.unitData->hp, 110 - (2 * 20 - 2)) << static_cast<int>(state);
  }
}

TEST_F(Damage, TheTransformedFormIgnoresADefenceThatWouldStopIt) {
  MonsterController& monster = Spawn(slime);
  hero->unitData->unitId = 10105001;
  hero->unitData->increaseDamage = 7.5f;
  // The expected numbers follow from 20 * 7.5 = 150. A defence of 40 leaves 110, and 110 * 1.1 =
  // 121. A defence of 200 would leave nothing, so it is skipped, and 150 * 1.1 = 165.
  for (const auto& [defence, damage] : {std::pair{40.0f, 121.0f}, {200.0f, 165.0f}}) {
    Stats(monster).defencePoint = defence;
    EXPECT_FLOAT_EQ(hero->unitData->GetDamage(3, *monster.unitData, 0, 0), damage);
  }
}

TEST_F(Damage, ABlowThrownBackMayBeTheAttackersLast) {
  MonsterController& monster = Spawn(slime);
  Stats(*hero).reflectRate = 1;
  monster.unitData->SetHP(1);
  // The damage is thrown back while it is being worked out, so this call alone is enough to hurt
  // the monster. The frame after it lets the death take effect.
  monster.unitData->GetDamage(1, *hero->unitData, 0, 0);
  Frame();
  EXPECT_TRUE(monster.IsDie);
}

TEST_F(StateAttributes, PoisonTicksEachSecondAndTintsUntilItEnds) {
  MonsterController& monster = Spawn(slime);
  Afflict(monster, STUN, 2);
  monster.stateMgr->ChangeState(E_MonsterState::STUN);
  // Each tick takes the whole part of 12.7. One tick has passed after 1.1 seconds, and three after
  // 4.1, which makes 36. The first tick must not end the stun that is already running.
  Afflict(monster, POISON_DOT, 3, 12.7f);
  Wait(1.1);
  EXPECT_EQ(monster.stateMgr->curState, E_MonsterState::STUN);
  EXPECT_EQ(monster.unitData->hp, 110 - 12);
  EXPECT_EQ(monster.conditionColor, CommonData::CONDITION_COLOR::POISON);
  Wait(3);
  EXPECT_EQ(monster.unitData->hp, 110 - 36);
  EXPECT_EQ(monster.conditionColor, CommonData::CONDITION_COLOR::NONE);
}

TEST_F(StateAttributes, ATickBreaksOffTheBlowOfAnybodyButABoss) {
  using enum E_MonsterState;
  // The same tick of damage throws the slime out of its attack into HIT, while the sealed king
  // goes on attacking.
  for (const auto& [row, state] : {std::pair(slime, HIT), {sealedKing, BATTLE_ATTACK}}) {
    MonsterController& monster = Spawn(row);
    monster.stateMgr->ChangeState(BATTLE_ATTACK);
    monster.DotDamage(0, 1, E_PoolObjectType::UI_POSIONDAMAGE_MONSTER, E_DAMAGE_TPYE::POSION);
    EXPECT_EQ(monster.stateMgr->curState, state) << row;
  }
}

TEST_F(StateAttributes, ARenewedSlowOutlastsItsFirstTime) {
  MonsterController& monster = Spawn(slime);
  Afflict(monster, SLOW, 1, 3000);
  Wait(0.7);
  // The second slow starts at 0.7 seconds and so ends at 1.7. At 1.4 the first one would be over,
  // but the slow still holds; at 1.8 it is gone. A strength of 3000 leaves a factor of 0.7, and 0
  // means that there is no slow.
  Afflict(monster, SLOW, 1, 3000);
  Wait(0.7);
  EXPECT_FLOAT_EQ(monster.unitData->m_unitstate_skill.IsSlowAttackValue, 0.7f);
  Wait(0.4);
  EXPECT_EQ(monster.unitData->m_unitstate_skill.IsSlowAttackValue, 0);
}

TEST_F(StateAttributes, AFreezeKeepsOffAStunAndHurtsAsItThaws) {
  MonsterController& monster = Spawn(slime);
  // The long slow is there to show that the end of the freeze takes away only the freeze: its
  // factor of 0.7 is still set at the end.
  Afflict(monster, SLOW, 9, 3000);
  Afflict(monster, FREEZE, 1, 25);
  Afflict(monster, STUN, 5);
  Blow(monster);
  EXPECT_EQ(monster.stateMgr->curState, E_MonsterState::FREEZE);
  EXPECT_TRUE(Enters(monster, E_MonsterState::HIT, 1.2));
  // The blow costs 20 - 2 = 18 without breaking the freeze, and the thaw then costs the 25 given
  // as the freeze's strength.
  EXPECT_EQ(monster.unitData->hp, 110 - 18 - 25);
  EXPECT_FALSE(monster.unitData->FindStateAttribute(FREEZE));
  EXPECT_FLOAT_EQ(monster.unitData->m_unitstate_skill.IsSlowAttackValue, 0.7f);
}

TEST_F(StateAttributes, AConditionThatCannotEndIsRefused) {
  Blow(Spawn(slime), Knock::down);
  // This must come before the next Spawn calls: so far the test has spawned only the slime, so it
  // is the first in the list.
  MonsterController* const lying =
      SpawnManager::instance->GetActivateMonster()[0]->Get<MonsterController>().Get();
  for (const auto& [monster, type] :
       {std::pair{lying, FREEZE}, {&Spawn(sealedKing), FREEZE}, {&Spawn(arrowTower), STUN}}) {
    // A refused condition leaves no attribute behind, so nothing is waiting to start once the
    // monster stands up.
    Afflict(*monster, type, 1, 25);
    EXPECT_FALSE(monster->unitData->FindStateAttribute(type)) << monster->Object().name;
  }
}

TEST_F(StateAttributes, ABarrierSoaksAndRefusesAllAtEachSpawn) {
  for (int spawn = 0; spawn < 4; ++spawn) { // the fourth one is the first object again, from the pool
    MonsterController& guard = Spawn(lizardGuard);
    UnitData& data = *guard.unitData;
    Afflict(guard, POISON_DOT, 3, 10);
    EXPECT_FALSE(data.FindStateAttribute(POISON_DOT));
    // The barrier takes half of the full health and the rest goes through: with 1000 points, a hit
    // of 530 costs only 30. It is then used up, so a reused guard needs a new one when it spawns.
    data.HitDamage(data.maxHp / 2 + 30);
    EXPECT_EQ(data.hp, data.maxHp - 30);
    EXPECT_FALSE(data.m_unitstate_skill.IsStaminabarrier);
    SpawnManager::instance->Release(data.unitId, guard.Object());
  }
}

TEST_F(StateAttributes, EquipmentCausesAndStrengthensThem) {
  hero->unitData->unitType = UnitDataType::PLAYER;
  StatusData& stats = *hero->unitData->statusData;
  stats.unitStatus.reset();
  stats.unitType = UnitDataType::PLAYER;
  stats.status_data_type = eStatusData_Type::WEB;
  constexpr int chance = 1000, time = 2000, strength = 3000, resistance = 100;
  for (const StateAttribute type : {SLOW, POISON_DOT, BLEEDING, FREEZE, ELECTRIC}) {
    SCOPED_TRACE(NameOf(type));
    const int number = static_cast<int>(type);
    auto& own = stats.baseStatus.status.conditionData;
    // Returns the seconds and the strength of the condition that a plain attack causes.
    const auto strike = [&]() -> std::pair<float, float> {
      MonsterController& monster = Spawn(slime);
      hero->unitData->GetApplyNormalDamage(1000, *monster.unitData);
      const AttrbuteInfo* caused = monster.unitData->FindStateAttribute(type);
      // The time and strength are copied before the monster goes back to the pool, because the
      // pointer leads into the monster's own data.
      const std::pair result =
          caused ? std::pair{caused->m_LifeTime, caused->m_Value} : std::pair{0.0f, 0.0f};
      SpawnManager::instance->Release(monster.unitData->unitId, monster.Object());
      return result;
    };
    // The hero's data outlives each round, so the entries of the previous condition are cleared
    // first.
    own = {};
    EXPECT_EQ(strike().first, 0);
    // An entry's key is the condition's number plus the offsets of what it changes. In these
    // values 10'000 is the whole, so 20'000 makes the condition certain, and a time of 5000
    // lengthens it by half.
    own[number + chance] = 20'000;
    const auto [seconds, value] = strike();
    EXPECT_GT(seconds, 0);
    own[number + time] = 5000;
    own[number + strength] = 1000;
    EXPECT_NEAR(strike().first, seconds * 1.5f, 0.1f);
    if (type != SLOW) EXPECT_GT(strike().second, value);

    // A resistance of 30'000 outweighs the chance of 20'000 that is still set.
    own[number + chance + resistance] = 30'000; // the hero's own resistance, against his own attack
    EXPECT_FALSE(hero->unitData->NormalDuration(type, *hero->unitData));
  }
}

TEST_F(WeaponArea, TakesWhatIsWithinItsAngleOrVeryNear) {
  SceneObject& sphere = NewObject("Area", hero->Object());
  sphere.Add<SphereCollider>().radius = 3;
  UnitWeaponArea& area = sphere.Add<UnitWeaponArea>();
  // An angle of 90 reaches 45 degrees to either side: {1, 0, 1} lies exactly on the edge, {1.1, 0,
  // 1} at about 47.7 degrees. Behind the hero only nearness counts, and its limit lies between 0.4
  // and 0.5. All these places are well within the sphere's radius of 3.
  const std::pair<Vec3, bool> cases[] = {
      {{1, 0, 1}, true}, {{1.1f, 0, 1}, false}, {{0, 0, -0.4f}, true}, {{0, 0, -0.5f}, false}};
  for (const auto& [place, inReach] : cases) {
    area.lst_target = {NewObject("Target")};
    area.lst_target[0]->SetPosition(place);
    EXPECT_EQ(!area.GetTargets(90).empty(), inReach) << place.x << " " << place.z;
  }
}

} // namespace
