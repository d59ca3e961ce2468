/*
 * Sends blows, turrets and a delayed collider through the combat objects and reads the outcome
 * from a monster's state or health, or from which turret object comes back. The hero's unit data
 * is the source of each blow and also owns the turret manager.
 */
#include "combat/skills/skill_object.h"
#include "combat/units/hit_colliders.h"
#include "kit/fight_game.h"

namespace {

using SkillObjects = FightGame;

constexpr int slime = 1;

TEST_F(SkillObjects, AKnockIsRolledUnlessTheBlowBringsItsOwn) {
  using enum E_MonsterState;
  // A chance of 10000 always knocks and 0 never does, which takes the luck out of the roll. In the
  // last case the roll alone would give KNOCKDOWN, but the blow's own Knock::out wins.
  const std::tuple<int, int, E_MonsterState> cases[] = {
      {10000, Knock::none, KNOCKDOWN}, {0, Knock::none, HIT}, {10000, Knock::out, KNOCKOUT}};
  SkillObject& skill = NewObject("Skill").Add<SkillObject>();
  skill.isknock = Knock::down;
  for (const auto& [chance, brought, state] : cases) {
    MonsterController& monster = Spawn(slime);
    Hit_Data hit(hero->unitData, skill.Object(), 0, false);
    hit.isKnock = brought;
    skill.isknockper = chance;
    skill.SkillHitSend(monster.bodyCol->Object(), hit, false);
    EXPECT_EQ(monster.stateMgr->curState, state);
  }
}

TEST_F(SkillObjects, AThirdTurretTakesThePlaceOfTheOldest) {
  SkillManager& manager = hero->unitData->m_skillmanager;
  manager.init(hero->Object(), SkillManager::ofHero);
  SceneObject& original = *LoadTemplate("Prefabs/Skill/Archer/Turret1");
  const auto first = manager.FetchTurretObject(original), second = manager.FetchTurretObject(original);
  EXPECT_NE(first.Get(), second.Get());
  EXPECT_EQ(manager.FetchTurretObject(original).Get(), first.Get());
  // After the third fetch the second turret has become the oldest, so the fourth returns it.
  EXPECT_EQ(manager.FetchTurretObject(original).Get(), second.Get());
}

TEST_F(SkillObjects, AnAttackColliderStrikesOnceThoseInsideAfterItsDelay) {
  MonsterController &stays = Spawn(slime, 5), &leaves = Spawn(slime, 6);
  stays.battleAttribute()->chaseDistance = leaves.battleAttribute()->chaseDistance = 0;
  const auto effect = Template(R"(<template name="Slash">
    <capsuleCollider trigger="1" radius="2" height="4"/> <NormalAttackCollider/> </template>)")
                          ->Copy(forward * 5.0f);
  effect->Get<NormalAttackCollider>()->Initialize_Single({hero->unitData, {}, 0, false}, "Enemy", 0.3f);
  Wait(0.15);
  // Halfway through the 0.3 s delay, this one goes ten metres from the effect, whose radius is 2.
  leaves.Object().SetPosition(forward * 15.0f);
  EXPECT_EQ(stays.unitData->hp, 110);
  Wait(1);
  // The long wait leaves room for further strikes, so 110 - 18 proves a single one.
  EXPECT_EQ(stays.unitData->hp, 110 - 18);
  EXPECT_EQ(leaves.unitData->hp, 110);
}

} // namespace
