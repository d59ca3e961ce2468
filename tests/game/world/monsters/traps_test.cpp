/*
 * Checks that traps on the hill warn, strike and hurt the hero, and that a skill strike whose
 * attacker is no turret still reaches all its targets. The fixture looks up the client's active
 * effects by name but reads the hero's health from the practice server's zone, so a test can
 * compare what is drawn with what the server decided.
 */
#include "combat/units/unit_data.h"
#include "core/effects/effect_manager.h"
#include "kit/ground_marks.h"
#include "kit/monster_game.h"
#include "protocol/wire/protocol_ids.h"

namespace {

class Traps : public MonsterGame {
 protected:
  static auto Playing(std::string_view effect) {
    EffectManager& effects = *EffectManager::instance;
    return effects.GetActiveEffectList(effects.GetEffectType(effect));
  }
  static std::size_t Shown(std::string_view effect) {
    return std::ranges::count_if(Playing(effect), [](const auto& object) { return object->Shown(); });
  }
  std::uint32_t Hp() { return Zone().HeroOf(Client())->Hp(); }
};

TEST_F(Traps, APillarWarnsThenStrikesAndTakesItsWarningAlong) {
  ASSERT_TRUE(TravelTo(hill, {72, 103}));
  GameOption::instance->effectDrawType = EffectDrawType::ALL;
  ASSERT_TRUE(InTime([] { return Shown("TrapWarning") == 1 && !GroundMarks().empty(); }));
  EXPECT_NEAR(GroundMarks().front().radius, 3, 0.05); // the lightning's reach
  const std::uint32_t before = Hp();
  ASSERT_TRUE(InTime([] { return Shown("TrapLightning") == 1; }));
  EXPECT_LT(Hp(), before);
  EXPECT_EQ(Shown("TrapWarning"), 0);

  ASSERT_TRUE(InTime([] { return Shown("TrapWarning") == 1; }));
  // This cuts the second warning short. The effect must leave the active list and not merely be
  // hidden, hence empty() below instead of Shown().
  for (const auto& monster : Zone().All<practice::ZoneMonster>()) Zone().Remove(monster->objectId);
  Wait(0.5);
  EXPECT_TRUE(Playing("TrapWarning").empty());
}

TEST_F(Traps, SpikesHurtWhoStandsOnThem) {
  const std::uint32_t before = Hp();
  ASSERT_TRUE(TravelTo(hill, {60, 104}));
  Wait(3.5);
  EXPECT_LT(Hp(), before);
}

TEST_F(Traps, AStrikeOfWhatIsNoTurretShowsOnAllItsTargets) {
  const Monster first = Puppet(slime), second = Puppet(slime, {104, 100}, puppetId + 1);
  Receive_SkillStrike strike(WorldMap_SM_Protocol::FIELD_SM_SKILLSTRUCK);
  strike.attackerID = 5;
  // Handled first without a single hit and then with two, so an empty target list has to be
  // survived as well.
  Handle(strike);
  for (const Monster& monster : {first, second}) {
    CSPACKET_SKILLSTRUCK& hit = strike.lst_info.emplace_back();
    hit.objectID = monster->objectID;
    hit.damage = 100;
    hit.hp = 200;
  }
  Handle(strike);
  EXPECT_EQ(first->unitData->hp, 200);
  EXPECT_EQ(second->unitData->hp, 200);
}

} // namespace
