/*
 * Lets an archer shoot at opponents set out around her and reads the outcome from their health and
 * from the pools of effects. Some tests click the attack button and cover the whole way from aim
 * to hit. Others fetch a projectile or launcher from EffectManager, give it its owner and fire it
 * themselves, to check its flight, burst and return to the pool.
 */
#include <gtest/gtest.h>

#include "combat/gadgets/gadget_controller.h"
#include "combat/skills/archer/archer_projectile.h"
#include "combat/skills/archer/arrow_launchers.h"
#include "core/effects/effect_manager.h"
#include "kit/hero_game.h"

namespace {

using enum EffectType;

class ArrowTest : public HeroGame {
 protected:
  static bool IsHurt(const UnitController& unit) { return unit.unitData->hp < unit.unitData->maxHp; }
  // An effect leaves this list when it goes back to its pool, so an empty list shows that no arrow
  // of the type was left flying.
  static auto Playing(EffectType type) { return EffectManager::instance->GetActiveEffectList(type); }

  PlayerUnitController2& archer = Hero(E_CHARACTER::BOW);
};

TEST_F(ArrowTest, StrikesTheFirstInItsWayButNoTurret) {
  auto &turret = Opponent({0, 0, 2}), &first = Opponent({0, 0, 4}), &second = Opponent({0, 0, 6});
  // All three stand in one line, and the nearest is passed over because of its layer alone.
  turret.Object().layer = LayerNamed("Skill_Turret");
  Click(E_BUTTONS::ATTACK);
  Wait(1);
  EXPECT_FALSE(IsHurt(turret));
  EXPECT_TRUE(IsHurt(first));
  EXPECT_FALSE(IsHurt(second));
  EXPECT_TRUE(Playing(ARCHER_NORMAL_ARROW).empty());
}

TEST_F(ArrowTest, SheTurnsToATargetNineMetresAwayAndHitsIt) {
  // The target is straight to her side, so an arrow shot along her first heading would miss it.
  auto& target = Opponent({9, 0, 0});
  Click(E_BUTTONS::ATTACK);
  Wait(1);
  EXPECT_TRUE(IsHurt(target));
}

TEST_F(ArrowTest, FliesEverFasterAndReturnsToItsPool) {
  const auto arrow = FetchArrow(ARCHER_NORMAL_ARROW, up, noRotation, archer.Object(), archer.unitData);
  EXPECT_EQ(arrow->Object().GetAll<Arrow>().size(), 1); // its twin for fields is removed
  arrow->SetSpeed(10);
  arrow->existTime = 1.1f;
  arrow->SetDirection();
  Wait(1);
  // A steady 10 would give 10 metres in a second. The growing speed adds 1.2 / 3 of that, which
  // makes 14, so the tolerance of 0.6 excludes an arrow that doesn't gain speed.
  EXPECT_NEAR(arrow->Object().Position().z, 10 * (1 + 1.2 / 3), 0.6);
  // 1.2 seconds have now passed, more than its time of 1.1.
  Wait(0.2);
  EXPECT_FALSE(arrow->Object().Shown());
}

TEST_F(ArrowTest, AChargeArrowBurstsIntoAFanOfFive) {
  auto& enemy = Opponent({0, 0, 4});
  const auto launcher = EffectManager::instance->Fetch(ARCHER_CHARGE_ATTACK_LAUNCHER, up, noRotation, true);
  // The launcher needs its owner's data before it fires, so these two can't change places.
  launcher->Send("SetPower", archer.unitData);
  launcher->Send("Fire");
  // Stops in the frame of the first hit, because the arrows of the fan are counted before they can
  // return to their pool.
  for (int frame = 0; frame < 60 && !IsHurt(enemy); ++frame) Frame();
  EXPECT_TRUE(Playing(ARCHER_CHARGE_ATTACK).empty());
  std::multiset<long> headings;
  for (const auto& arrow : FindObject("Pool_Effects/Pool_NormalArrow")->Children())
    headings.insert(std::lround(arrow->Euler().y));
  // Steps of 30 degrees to both sides of straight ahead: 300 and 330 are -60 and -30. A multiset
  // keeps duplicates, so two arrows on one heading would fail.
  EXPECT_EQ(headings, (std::multiset<long>{0, 30, 60, 300, 330}));
}

TEST_F(ArrowTest, AChargeShotStrikesTheOtherSideOfWhoeverShoots) {
  auto &rival = Opponent({0, 0, 3}), &ally = Opponent({1, 0, 1});
  // The shot starts at the rival and takes his heading, so it flies back towards the archer. Her
  // being hurt shows that the sides depend on the owner given in SetData.
  const auto shot =
      EffectManager::instance->Fetch(PROJECTILE_CHARGE_ATTACK, {0, 1, 3}, rival.Object().Rotation(), true);
  shot->Get<Charge_Shot>()->SetData(rival.Object(), rival.unitData);
  Wait(0.3);
  EXPECT_TRUE(IsHurt(archer));
  EXPECT_FALSE(IsHurt(ally));
}

TEST_F(ArrowTest, AJumpArrowBurstsOnTheGroundAndABlastStrikesOnce) {
  auto& enemy = Opponent({0, 0, 4});
  // Turned by 90 degrees it points straight down from a height of 2, and has no target in its way
  // but the ground.
  EffectManager::instance->Fetch(ARCHER_JUMP_ATTACK_ARROW, up * 2.0f, FromEuler({90, 0, 0}), false);
  Wait(0.15);
  EXPECT_TRUE(Playing(ARCHER_JUMP_ATTACK_ARROW).empty());
  EXPECT_EQ(Playing(ARCHER_JUMP_ATTACK_BLAST).size(), 1);

  auto& blast = *EffectManager::instance->Fetch(ARCHER_JUMP_ATTACK_BLAST, true)->Get<JumpAttack_Blast>();
  blast.Activate(*archer.unitData);
  // The blow comes some time after Fire, between 0.15 and 0.25 seconds.
  blast.Fire(0);
  Wait(0.15);
  EXPECT_FALSE(IsHurt(enemy));
  Wait(0.1);
  EXPECT_TRUE(IsHurt(enemy));
  const int hp = enemy.unitData->hp;
  Wait(1);
  // The enemy remains within the blast for another second, and mustn't lose more.
  EXPECT_EQ(enemy.unitData->hp, hp);
}

TEST_F(ArrowTest, AreaSkillsSpareTheDeadAndTheBroken) {
  auto& enemy = Opponent();
  EXPECT_TRUE(ArcherProjectile::IsLiveTarget(enemy.Object()));
  enemy.stateMgr->SetState(E_PC_State::DIE);
  EXPECT_FALSE(ArcherProjectile::IsLiveTarget(enemy.Object()));

  SceneObject& barrel = NewObject("Barrel");
  barrel.tag = "Gadget";
  auto& gadget = barrel.Add<GadgetObject>();
  barrel.Add<GadgetController>().m_Gadgetobject = gadget;
  gadget.isDie = true;
  // The plain check doesn't look at gadgets, so a broken barrel passes it. Skills that can hit
  // barrels need the other one.
  EXPECT_TRUE(ArcherProjectile::IsLiveTarget(barrel));
  EXPECT_FALSE(ArcherProjectile::IsLiveTargetOrGadget(barrel));
}

} // namespace
