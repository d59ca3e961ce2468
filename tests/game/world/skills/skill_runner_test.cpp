/*
 * Plays hero skills through the skill runner that a controller holds in its pcState. A test begins
 * a skill with the answer packet a server would send, steps frames until the hero leaves SKILL_A,
 * and then judges by the requests sent meanwhile. AllSent takes the requests out as it returns
 * them, so a second call covers just what came after the first.
 */
#include "kit/field_hero_game.h"
#include "protocol/field/combat.h"
#include "protocol/field/moves.h"
#include "protocol/wire/protocol_ids.h"
#include "world/skills/world_map_unit_data.h"
#include "world/skills/worldmap_pc_all_skill.h"

namespace {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;
using Runner = Worldmap_PC_AllSkill;

class SkillRunnerTest : public FieldHeroGame {
 public:
  static Runner& Of(WorldMap_PC_Controller& caster) { return *caster.pcState->allSkill; }

  // Starts the skill as the server's answer does.
  static void Begin(WorldMap_PC_Controller& caster, std::uint16_t skill) {
    // The skill goes into the first of five slots and the rest are zero, before the answer
    // arrives.
    caster.WorldData().SkillChange(std::array<std::uint32_t, 5>{skill});
    const auto answer = std::make_shared<Receive_SkillAttack>(FIELD_SM_SKILLATTACK);
    answer->info = {caster.objectID, {start.x, start.z}, {}, {0, 1}, skill};
    caster.SetSkill(answer, skill);
    ASSERT_EQ(caster.GetState(), E_PC_State::SKILL_A);
  }
  void PlayOut(WorldMap_PC_Controller& caster) {
    // The limit of 600 frames turns a skill that never ends into a failed assertion instead of an
    // endless loop.
    for (int frame = 0; frame < 600 && caster.GetState() == E_PC_State::SKILL_A; ++frame) Frame();
    ASSERT_NE(caster.GetState(), E_PC_State::SKILL_A);
  }
  static Runner::Packet Miss(std::uint16_t skill) {
    const auto strike = std::make_shared<Receive_SkillStrike>(FIELD_SM_SKILLSTRUCK);
    strike->skillID = skill;
    return strike;
  }
  std::size_t SectionRequests() { return AllSent<Request_SkillStrike>(FIELD_CM_SKILLSTRIKE).size(); }
};

TEST(SkillFamilies, ShareTheirMainID) {
  const std::pair<int, int> cases[] = {{3126, 3106}, {3127, 3106}, {3316, 3301}, {3530, 3513},
                                       {3100, 3100}, {3136, 3136}, {3431, 3431}};
  for (const auto& [skill, main] : cases) EXPECT_EQ(Runner::GetMainSkillID(skill), main) << skill;
  // A result of 0 means that the skill has no catapult skill.
  EXPECT_EQ(Runner::GetCatapultSkillID(3429), 3414);
  EXPECT_EQ(Runner::GetCatapultSkillID(3421), 0);
}

TEST_F(SkillRunnerTest, OnlyThePlayerAsksForTheNextSection) {
  Begin(*hero, 3106); // this skill has two sections, with three hits and one hit
  PlayOut(*hero);
  // The first section comes with the start of the skill, so two sections need one request.
  EXPECT_EQ(SectionRequests(), 1u);
  EXPECT_EQ(hero->WorldData().currentSkillSection, 1);

  auto& other = Other();
  Begin(other, 3106);
  PlayOut(other);
  EXPECT_EQ(SectionRequests(), 0u);
  // The other hero still reaches section 1, but without a request.
  EXPECT_EQ(other.WorldData().currentSkillSection, 1);
}

TEST_F(SkillRunnerTest, EachStanceReportsItsFirstStep) {
  Play(E_CHARACTER::Macho);
  Begin(*hero, 3310);
  PushStick({0, 1});
  PlayOut(*hero);
  EXPECT_FALSE(hero->isCounterGuard);
  EXPECT_GT(AllSent<Request_Move>(FIELD_CM_UPDATE_POSITION).size(), 5u);
  // Throws away the starts of the first cast, so that the count below belongs to the second one.
  AllSent<Request_Move>(FIELD_CM_MOVE_START);

  Begin(*hero, 3310);
  Frame(3);
  EXPECT_EQ(AllSent<Request_Move>(FIELD_CM_MOVE_START).size(), 1u);
}

TEST_F(SkillRunnerTest, ASecondCatapultMustWait) {
  Play(E_CHARACTER::BOW);
  while (Time().time < 2) Frame();
  Of(*hero).SendSkillPacket(3413);
  // No frame passes between the two calls, so the first has had no answer when the second is made.
  Of(*hero).SendSkillPacket(3413);
  EXPECT_FALSE(hero->underWay);
  EXPECT_EQ(AllSent<Request_SkillArcher_NonTarget>(FIELD_CM_SKILL_ARCHER).size(), 1u);
}

} // namespace
