/*
 * Casts the skills of four hero classes in the field and compares the health that the client shows
 * with what the practice server took. Each test enters with one class, puts skills on the buttons
 * and casts them at two slimes that are held still. The last test sends the client a handmade
 * packet instead, to reach cases in which targets are unknown or vanish.
 */
#include "../monsters/monster_game.h"
#include "core/effects/effect_manager.h"
#include "practice/field/gadgets.h"
#include "practice/field/hero_attacks.h"
#include "tables/rows/skill_tables.h"
#include "world/skills/explosion_marker.h"
#include "world/skills/world_map_unit_data.h"
#include "world/skills/worldmap_pc_all_skill.h"

namespace {

using enum WorldMap_SM_Protocol;
using Runner = Worldmap_PC_AllSkill;

// A hero of one class before two slimes that stand still and don't die.
class FieldSkillsTest : public MonsterGame {
 public:
  // The values are passed on to EnterTownAsVeteran as the class, so the order of the names
  // matters.
  enum Class { Warrior, Macho, Archer, Sorcerer };

  // Nothing is entered here, because the class is known only in the test. Enter has to be called
  // first in each of them.
  void SetUp() override {}
  void Enter(Class heroClass) {
    ASSERT_NO_FATAL_FAILURE(EnterTownAsVeteran(heroClass));
    ASSERT_TRUE(InTime([] { return static_cast<bool>(TownGame::Hero()); }));
    Frame(5);
    ASSERT_TRUE(TravelTo(meadow, {100, 100}));
    GameOption::instance->maxEyesight = 20;
  }

  static Runner& Skills() { return *Hero()->pcState->allSkill; }
  static void Choose(int skill) {
    // The skill goes on the first of five buttons, and CastFamily therefore reads its special form
    // from slot 0.
    const std::uint32_t buttons[] = {static_cast<std::uint32_t>(skill), 0, 0, 0, 0};
    Players().ChangePlayerSkill(HeroId(), buttons);
  }

  std::shared_ptr<practice::ZoneMonster> Dummy(const Vec3& offset) {
    const Vec3 place = Hero()->Object().Position() + offset;
    return AddDummy({place.x, place.z});
  }

  void Cast(int skill, bool hurts) {
    SCOPED_TRACE(skill);
    const std::array dummies{Dummy({0, 0, 1.5f}), Dummy({0.5f, 0, 2})};
    // Both dummies stand ahead along z, so he has to face that way for the skill to reach them.
    Hero()->Object().SetRotation(noRotation);
    Wait(0.5);
    practice::FillSkillGauges(Guest().player->Leader());
    Skills().SendSkillPacket(skill);
    ASSERT_TRUE(InTime([] { return Hero()->GetState() == E_PC_State::SKILL_A; }));
    // A counter guard hurts only one who strikes. The first slime is let loose and provoked for
    // the length of the skill, and held again afterwards.
    if (Hero()->isCounterGuard) {
      dummies[0]->Hold(0);
      dummies[0]->Provoke(HeroId());
    }
    ASSERT_TRUE(InTime([] { return Hero()->GetState() != E_PC_State::SKILL_A; }));
    dummies[0]->Hold(100);
    Wait(2);
    EXPECT_EQ(Hero()->GetState(), E_PC_State::IDLE);
    EXPECT_FALSE(Hero()->sendSkillPacket);
    // A turret left by the skill would go on shooting, and would disturb the comparison below and
    // the next cast.
    for (const auto& turret : Zone().All<practice::ZoneGimmick>()) {
      if (turret->ownerId == HeroId()) Zone().Remove(turret->objectId);
    }
    Wait(0.3);

    EXPECT_EQ(dummies[0]->hp < dummyHealth, hurts);
    for (const auto& dummy : dummies) {
      const Monster shown = Monsters().GetMonsterController(dummy->objectId);
      ASSERT_TRUE(shown);
      // Zero tolerance: the client must have shown each hit with the very damage that the server
      // took.
      EXPECT_NEAR(shown->unitData->hp, dummy->hp, 0) << "what the server took isn't what was shown";
      Zone().Remove(dummy->objectId);
    }
  }

  // The first grade of a family, and the special form of its third.
  void CastFamily(int mainID, bool hurts = true) {
    Choose(mainID);
    Cast(mainID, hurts);
    // The third grade is two above the first, for example 3108 for 3106.
    Choose(mainID + 2);
    Cast(Hero()->unitData->special_skillID[0], hurts);
  }

  static std::size_t Shown(EffectType type) {
    return EffectManager::instance->GetActiveEffectList(type).size();
  }
};

TEST_F(FieldSkillsTest, TheWarriorCastsAll) {
  ASSERT_NO_FATAL_FAILURE(Enter(Warrior));
  for (const int family : {3106, 3109, 3112, 3115}) CastFamily(family);
  // This family does no damage, so the dummies must keep their full health.
  CastFamily(3118, false);
}

TEST_F(FieldSkillsTest, TheShieldClassCastsAll) {
  ASSERT_NO_FATAL_FAILURE(Enter(Macho));
  for (const int family : {3301, 3307, 3310, 3313}) CastFamily(family);
  CastFamily(3304, false);
}

TEST_F(FieldSkillsTest, TheArcherCastsAll) {
  ASSERT_NO_FATAL_FAILURE(Enter(Archer));
  for (const int family : {3401, 3404, 3407, 3410, 3413}) CastFamily(family);
}

TEST_F(FieldSkillsTest, TheSorcererCastsAll) {
  ASSERT_NO_FATAL_FAILURE(Enter(Sorcerer));
  for (const int family : {3507, 3513}) CastFamily(family);
  for (const int family : {3501, 3504, 3510}) CastFamily(family, false);
}

TEST_F(FieldSkillsTest, TheSorcererHealsAsMuchAsInAStage) {
  constexpr int heal = 3501, seconds = 5;
  ASSERT_NO_FATAL_FAILURE(Enter(Sorcerer));
  Choose(heal);
  const auto healer = Zone().HeroOf(Guest());
  // Starting from 1 leaves room for the whole healing, which full health would hide.
  healer->SetHp(1);
  Skills().SendSkillPacket(heal);
  // 140 frames of 0.05 seconds make 7 seconds, two more than the healing lasts.
  Frame((seconds + 2) * 20, 0.05);
  // A hundredth of his health, and the row's addition in ten-thousandths of that.
  const double eachSecond =
      healer->MaxHp() / 100.0 * (1 + practice::HeroAttack::RowOf(*healer, heal)->adddmg_per / 1e4);
  // The tolerance of 5 allows one point of rounding for each second.
  EXPECT_NEAR(healer->Hp(), 1 + seconds * eachSecond, seconds);
}

TEST_F(FieldSkillsTest, ArrowsOutliveTheirTargets) {
  ASSERT_NO_FATAL_FAILURE(Enter(Archer));
  Puppet(slime, {104, 100});
  const Monster bystander = Puppet(slime, {105, 101}, puppetId + 1);
  Receive_SkillArcher_Target cast(FIELD_SM_SKILL_ARCHER_TARGET);
  cast.info = {HeroId(), {100, 100}, {1, 0}, 3410, 0, puppetId, 0, 10, 290};

  // A chain goes on past one whom the field doesn't know.
  Choose(3410);
  // Nobody in the field has the number 777. The hit on the bystander behind it must still arrive
  // and leave him at 280.
  cast.lst_targets = {{777, 0, {}, 0, 20, 280}, {puppetId + 1, 0, {}, 0, 20, 280}};
  Hear(cast);
  Wait(2);
  EXPECT_EQ(bystander->unitData->hp, 280);

  // A marker returns to its pool without the one on whom it ticked.
  Choose(3404);
  cast.info.skillID = 3404;
  cast.lst_targets.clear();
  Hear(cast);
  ASSERT_TRUE(InTime([] { return Shown(EffectType::SKILL_ARCHER_EXPLOSION_MARKER) == 1; }));
  // The marker loses its target while it is shown, and has to end by itself within the wait below.
  for (const auto& marker :
       EffectManager::instance->GetActiveEffectList(EffectType::SKILL_ARCHER_EXPLOSION_MARKER))
    marker->Get<WorldMap_ExplosionArrow_Marker>()->SetMarker({}, 0);
  Wait(0.6);
  EXPECT_EQ(Shown(EffectType::SKILL_ARCHER_EXPLOSION_MARKER), 0u);
}

} // namespace
