/*
 * Casts the skills of four hero classes in a field and compares the health the practice server
 * took from the slimes with what the client shows. In FieldSkillsTest the player's own hero casts:
 * after Enter(), Choose() puts a skill on the button, and Cast() sends it, waits for the skill
 * state to begin and end, and leaves the rest to ExpectAftermath(). In WatchedSkills another
 * connected player casts, with Meet() and Watch() in place of Enter() and Cast(), and the same
 * final check. Further tests cover interrupted casts, healing and missing targets.
 */
#include "combat/heroes/pc_buttons.h"
#include "core/effects/effect_manager.h"
#include "core/global_util.h"
#include "kit/monster_game.h"
#include "player/account/cool_times.h"
#include "player/records_of.h"
#include "practice/field/gadgets.h"
#include "practice/field/hero_attacks.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/skill_tables.h"
#include "world/skills/explosion_marker.h"
#include "world/skills/world_map_unit_data.h"
#include "world/skills/worldmap_pc_all_skill.h"

namespace {

using enum WorldMap_SM_Protocol;
using Runner = Worldmap_PC_AllSkill;

// A hero of one class, in front of two slimes that stand still and don't die.
class FieldSkillsTest : public MonsterGame {
 public:
  enum Class { Warrior, Macho, Archer, Sorcerer };

  // Empty because the class must be known before the hero can enter. Each test calls Enter() or
  // Meet() first, and Meet() runs MonsterGame::SetUp() itself.
  void SetUp() override {}
  void Enter(Class heroClass) {
    ASSERT_NO_FATAL_FAILURE(EnterTownAsVeteran(heroClass));
    ASSERT_TRUE(InTime([] { return static_cast<bool>(TownGame::Hero()); }));
    Frame(5);
    ASSERT_TRUE(TravelTo(meadow, {100, 100}));
    GameOption::instance->maxEyesight = 20;
  }

  static Runner& Skills() { return *Hero()->pcState->allSkill; }
  static void Choose(int skill, std::uint32_t heroId = HeroId()) {
    // Only the first of the five buttons gets a skill; the others are left at 0.
    const std::uint32_t buttons[] = {static_cast<std::uint32_t>(skill), 0, 0, 0, 0};
    Players().ChangePlayerSkill(heroId, buttons);
  }

  std::shared_ptr<practice::ZoneMonster> Dummy(const Vec3& offset) {
    // The zone is flat, so the offset's height is dropped and only x and z count. The offset
    // starts from the player's own hero, also when somebody else casts.
    const Vec3 place = Hero()->Object().Position() + offset;
    return AddDummy({place.x, place.z});
  }

  // The distance applies to the first slime only; the second stays 2 ahead and slightly to the
  // side. Whether the skill hurts is judged by the first.
  void Cast(int skill, bool hurts, float distance = 1.5f) {
    SCOPED_TRACE(skill);
    const std::array dummies{Dummy({0, 0, distance}), Dummy({0.5f, 0, 2})};
    // Turns the hero towards positive z, where both slimes have just been placed.
    Hero()->Object().SetRotation(noRotation);
    Wait(0.5);
    // Filled on the server, so that a cast isn't refused because earlier ones used up the gauges.
    practice::FillGauges(Client().player->Leader());
    Skills().SendSkillPacket(skill);
    ASSERT_TRUE(InTime([] { return Hero()->GetState() == E_PC_State::SKILL_A; }));
    // A counter guard answers only when the hero is attacked, so one slime is released from its
    // hold and set on him.
    if (Hero()->isCounterGuard) {
      dummies[0]->Hold(0);
      dummies[0]->Provoke(HeroId());
    }
    ASSERT_TRUE(InTime([] { return Hero()->GetState() != E_PC_State::SKILL_A; }));
    ExpectAftermath(Hero(), dummies, hurts);
  }

  // Checks that the caster can act again, and that all damage from the server has been shown. Then removes
  // the slimes.
  void ExpectAftermath(Ref<WorldMap_PC_Controller> caster,
                       std::span<const std::shared_ptr<practice::ZoneMonster>> dummies, bool hurts) {
    // Holds the slimes again, including one that was released for a counter guard, so that they
    // don't go on attacking during the checks.
    for (const auto& dummy : dummies) dummy->Hold(100);
    Wait(2);
    EXPECT_EQ(caster->GetState(), E_PC_State::IDLE);
    EXPECT_FALSE(caster->underWay);
    // A turret that outlives its skill would go on shooting, and the two health values could
    // differ just because a hit is on its way. After the removal, 0.3 seconds let the last hits be
    // shown.
    for (const auto& turret : Zone().All<practice::ZoneGimmick>()) {
      if (turret->ownerId == caster->objectID) Zone().Remove(turret->objectId);
    }
    Wait(0.3);

    EXPECT_EQ(dummies[0]->hp < dummyHealth, hurts);
    for (const auto& dummy : dummies) {
      const Monster shown = Monsters().GetMonsterController(dummy->objectId);
      ASSERT_TRUE(shown);
      EXPECT_NEAR(shown->unitData->hp, dummy->hp, 0) << "what the server took isn't what was shown";
      Zone().Remove(dummy->objectId);
    }
  }

  // Casts the first grade of a family, and the special form of its third.
  void CastFamily(int mainID, bool hurts = true) {
    Choose(mainID);
    Cast(mainID, hurts);
    // For family 3106 this is 3108. The special skill's id is read only after the third grade has
    // been put on the button.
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
  CastFamily(3118, false);
}

TEST_F(FieldSkillsTest, ASkillThatARollForestallsCoolsAllTheSame) {
  constexpr int whirl = 3106;
  ASSERT_NO_FATAL_FAILURE(Enter(Warrior));
  Choose(whirl);
  Wait(0.5);
  practice::FillGauges(Client().player->Leader());
  Skills().SendSkillPacket(whirl);
  Hero()->pcState->ChangeStateForce(E_PC_State::ROLL, false); // before the server has answered
  // The server's answer finds the hero rolling instead of casting. The skill has been used up all
  // the same, so its button must start to cool.
  EXPECT_TRUE(InTime([] { return ThisHero().Of<CoolTimes>().Cools(ButtonOfSlot(0)); }));
}

TEST_F(FieldSkillsTest, AWhirlThatARollForestallsLeavesNoHitsForTheNext) {
  constexpr int tornado = 3115;
  ASSERT_NO_FATAL_FAILURE(Enter(Warrior));
  Choose(tornado);
  const auto dummy = Dummy({0, 0, 1.5f});
  Wait(0.5);
  practice::FillGauges(Client().player->Leader());
  Skills().SendSkillPacket(tornado);
  Hero()->pcState->ChangeStateForce(E_PC_State::ROLL, false);
  // The server carries the skill out despite the roll. Its damage must be shown although the
  // animation that would deal it out never plays.
  ASSERT_TRUE(InTime([&] { return dummy->hp < dummyHealth; }));
  Wait(0.5);
  EXPECT_NEAR(Monsters().GetMonsterController(dummy->objectId)->unitData->hp, dummy->hp, 0);
  // Hits that stayed in the queue would be shown with the next cast, on top of its own.
  EXPECT_EQ(Skills().GetSkillPacketCount(), 0);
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

TEST_F(FieldSkillsTest, FogAndThunderReachWhomAutoFightsFromAfar) {
  ASSERT_NO_FATAL_FAILURE(Enter(Sorcerer));
  for (const int skill : {3507, 3513}) {
    Choose(skill);
    // Only the first slime moves out to 5.6, and it alone decides whether the skill has hurt.
    Cast(skill, true, 5.6f);
  }
}

// Beyond the edge of the field's map, the skill must not act as in a stage, because it would look for stats
// that a hero in a field doesn't have.
TEST_F(FieldSkillsTest, BeyondTheEdgeASkillIsStillOneOfAField) {
  constexpr int heal = 3501;
  ASSERT_NO_FATAL_FAILURE(Enter(Sorcerer));
  Choose(heal);
  Hero()->Object().SetPosition({-50, 0, -50});
  // The hero now stands at negative coordinates, outside the map. The check that tells a field
  // from a stage must still say field.
  EXPECT_TRUE(GlobalUtil::GetCheckWorldmap());
  Skills().SendSkillPacket(heal);
  // Runs 60 frames of 0.05 seconds, which is 3 seconds of the skill, long enough for its effects
  // to act repeatedly.
  Frame(60, 0.05);
}

TEST(FieldHits, NumbersOfAnySizeCanBeShown) {
  constexpr int most = std::numeric_limits<int>::max();
  EXPECT_EQ(UnitController::GetNormalDamage(9, std::array{2, 3}), 4);
  EXPECT_EQ(UnitController::GetNormalDamage(most, std::array{5, most}), -5);
}

TEST_F(FieldSkillsTest, TheSorcererHealsAsMuchAsInAStage) {
  constexpr int heal = 3501, seconds = 5;
  ASSERT_NO_FATAL_FAILURE(Enter(Sorcerer));
  Choose(heal);
  constexpr std::int32_t regeneration = 2020;
  Client().player->Leader().bookStats[regeneration] = -1000; // switches natural regeneration off
  const auto healer = Zone().HeroOf(Client());
  // Starts almost at zero, so that the healing can't be cut off at full health.
  healer->SetHp(1);
  Skills().SendSkillPacket(heal);
  // These are 140 frames of 0.05 seconds, or 7 seconds. The two extra seconds would reveal healing
  // that goes on after the fifth.
  Frame((seconds + 2) * 20, 0.05);
  // The hero regains a hundredth of his health each second, plus the row's bonus in ten-thousandths of that.
  const double eachSecond =
      healer->MaxHp() / 100.0 * (1 + practice::HeroAttack::RowOf(*healer, heal).adddmg_per / 1e4);
  // With 10000 health and a bonus of 500, for example, each second brings 100 * 1.05 = 105, so the
  // hero ends at 1 + 525 = 526. The tolerance of 5 allows one point of rounding for each second.
  EXPECT_NEAR(healer->Hp(), 1 + seconds * eachSecond, seconds);
}

TEST_F(FieldSkillsTest, TheSorcerersThunderHealsHerSide) {
  constexpr int judgment = 3513;
  ASSERT_NO_FATAL_FAILURE(Enter(Sorcerer));
  Choose(judgment);
  const auto healer = Zone().HeroOf(Client());
  healer->SetHp(1);
  Skills().SendSkillPacket(judgment);
  // Natural regeneration is still on here, so a mere rise above 1 would prove nothing. The mark is
  // a twentieth of full health.
  EXPECT_TRUE(InTime([&] { return healer->Hp() > healer->MaxHp() / 20; }));
}

// The veteran watches another player casting.
class WatchedSkills : public FieldSkillsTest {
 public:
  static constexpr vector2 stand{98.5f, 100}, ahead{0, 1};

  // Leaves two views of the same player: the wire sends his requests to the server, and the caster
  // is how the veteran's client shows him.
  void Meet(E_CHARACTER heroClass) {
    ASSERT_NO_FATAL_FAILURE(MonsterGame::SetUp());
    wire = Companion("Bo", heroClass, stand);
    caster = Players().GetPlayerController(Client("Bo").player->location.objectId);
    ASSERT_TRUE(caster);
  }

  template <class Request>
  static Request RequestOf(WorldMap_CM_Protocol id, int skill) {
    Request request(id);
    std::tie(request.pos, request.dir, request.skillID) = std::tuple(stand, ahead, skill);
    // Only some of the request types have this field. For the others the line is dropped at
    // compile time, so one template serves them all.
    if constexpr (requires { request.newPos; }) request.newPos = stand;
    return request;
  }

  void Ask(int skill, std::uint32_t targetId) {
    using enum WorldMap_CM_Protocol;
    const int family = Runner::GetMainSkillID(skill);
    // These two archer families need no target and must be picked out first, because the next test
    // recognises archers only by the number: 3407 / 100 is 34, while 3106 / 100 is 31. The
    // remaining archer skills are aimed and carry the target's id.
    if (family == 3407 || family == 3413)
      return wire->get().Send(RequestOf<Request_SkillArcher_NonTarget>(FIELD_CM_SKILL_ARCHER, skill));
    if (family / 100 != 34)
      return wire->get().Send(RequestOf<Request_SkillAttack>(FIELD_CM_SKILLATTACK, skill));
    auto aimed = RequestOf<Request_SkillArcher_Target>(FIELD_CM_SKILL_ARCHER_TARGET, skill);
    aimed.targetID = targetId;
    wire->get().Send(aimed);
  }

  void Watch(int skill, bool hurts) {
    SCOPED_TRACE(skill);
    // The offsets count from the veteran, not from Bo. With the veteran at (100, 100), the first
    // slime stands at (98.5, 101.5), straight ahead of Bo.
    const std::array dummies{Dummy({-1.5f, 0, 1.5f}), Dummy({-1, 0, 2})};
    Wait(0.3);
    practice::FillGauges(Client("Bo").player->Leader());
    Ask(skill, dummies[0]->objectId);
    ASSERT_TRUE(InTime([&] { return caster->GetState() == E_PC_State::SKILL_A; }));
    if (caster->isCounterGuard) {
      dummies[0]->Hold(0);
      dummies[0]->Provoke(caster->objectID);
    }
    // The other player has no client program, so the test requests each section when the last one has played.
    const auto& hitCounts = practice::HeroAttack::RowOf(*Zone().HeroOf(Client("Bo")), skill).hitCount;
    // The cast itself covers the first section, so one fewer is requested. Hit counts of 2, 3, 1,
    // 0 have three sections in use and give 2; with a single section nothing more is sent.
    const int last =
        static_cast<int>(std::ranges::count_if(hitCounts, [](int hits) { return hits > 0; })) - 1;
    int asked = 0;
    ASSERT_TRUE(InTime([&] {
      // Catches up if several sections have passed since the last look, and never asks for the
      // same one twice.
      for (; asked < std::min(caster->WorldData().currentSkillSection, last); ++asked)
        wire->get().Send(RequestOf<Request_SkillStrike>(WorldMap_CM_Protocol::FIELD_CM_SKILLSTRIKE, skill));
      return caster->GetState() != E_PC_State::SKILL_A;
    }));
    ExpectAftermath(caster, dummies, hurts);
    // What the server sends about Bo must not make the veteran's own hero act.
    EXPECT_EQ(Hero()->GetState(), E_PC_State::IDLE);
  }

  void WatchFamily(int mainID, bool hurts = true) {
    Choose(mainID, caster->objectID);
    Watch(mainID, hurts);
  }

  void WatchSpecial(int mainID) {
    Choose(mainID + 2, caster->objectID);
    // Choose() changes only what the veteran's client knows of Bo. The server's own record must
    // name the same grade before the special skill is requested.
    Client("Bo").player->Leader().skills.sets[0][0] = mainID + 2;
    Watch(caster->unitData->special_skillID[0], true);
  }

  std::optional<std::reference_wrapper<WireClient>> wire;
  Ref<WorldMap_PC_Controller> caster;
};

TEST_F(WatchedSkills, OfAWarrior) {
  ASSERT_NO_FATAL_FAILURE(Meet(E_CHARACTER::LONG_SWARD));
  for (const int family : {3106, 3109, 3112, 3115}) WatchFamily(family);
  WatchFamily(3118, false);
  WatchSpecial(3106);
}

TEST_F(WatchedSkills, OfTheShieldClass) {
  ASSERT_NO_FATAL_FAILURE(Meet(E_CHARACTER::Macho));
  for (const int family : {3301, 3307, 3310, 3313}) WatchFamily(family);
  WatchFamily(3304, false);
}

TEST_F(WatchedSkills, OfAnArcher) {
  ASSERT_NO_FATAL_FAILURE(Meet(E_CHARACTER::BOW));
  for (const int family : {3401, 3404, 3407, 3410, 3413}) WatchFamily(family);
  WatchSpecial(3404);
}

TEST_F(WatchedSkills, AnExplosionThatHurtsNobodyLeavesItsTargetAlive) {
  ASSERT_NO_FATAL_FAILURE(Meet(E_CHARACTER::BOW));
  const auto dummy = Dummy({0, 0, 3});
  Choose(3404, caster->objectID);
  Ask(3404, dummy->objectId);
  ASSERT_TRUE(InTime([&] { return caster->GetState() == E_PC_State::SKILL_A; }));
  // The strike names its attacker and skill but lists no hits, so the target's shown health must
  // stay as it was.
  Receive_SkillStrike blast(FIELD_SM_SKILLSTRUCK);
  std::tie(blast.attackerID, blast.skillID) = std::pair(caster->objectID, 3404);
  Handle(blast);
  EXPECT_EQ(Monsters().GetMonsterController(dummy->objectId)->unitData->hp, dummyHealth);
}

TEST_F(WatchedSkills, AreCastAgainOnlyWhenTheyHaveCooled) {
  ASSERT_NO_FATAL_FAILURE(Meet(E_CHARACTER::LONG_SWARD));
  // The second request follows at once, while the skill still cools: the first must be answered
  // with 0, the second with 1.
  for (const int refused : {0, 1}) {
    Ask(3106, 0);
    EXPECT_EQ(wire->get().Await<Receive_SkillAttack>(FIELD_SM_SKILLATTACK).result, refused);
  }
}

TEST_F(WatchedSkills, OfASorcerer) {
  ASSERT_NO_FATAL_FAILURE(Meet(E_CHARACTER::SORCERER));
  for (const int family : {3507, 3513}) WatchFamily(family);
  for (const int family : {3501, 3504, 3510}) WatchFamily(family, false);
}

TEST_F(FieldSkillsTest, ArrowsOutliveTheirTargets) {
  ASSERT_NO_FATAL_FAILURE(Enter(Archer));
  Puppet(slime, {104, 100});
  const Monster bystander = Puppet(slime, {105, 101}, puppetId + 1);
  Receive_SkillArcher_Target cast(FIELD_SM_SKILL_ARCHER_TARGET);
  cast.info = {HeroId(), {100, 100}, {1, 0}, 3410, 0, puppetId, 0, 10, 290};

  // A chain continues even if one target doesn't exist in the field.
  Choose(3410);
  // The missing target 777 comes first. A chain that ended there would never bring the bystander
  // behind it to 280.
  cast.lst_targets = {{777, 0, {}, 0, 20, 280}, {puppetId + 1, 0, {}, 0, 20, 280}};
  Handle(cast);
  Wait(2);
  EXPECT_EQ(bystander->unitData->hp, 280);

  // A marker returns to its pool even if its target is gone.
  Choose(3404);
  cast.info.skillID = 3404;
  cast.lst_targets.clear();
  Handle(cast);
  ASSERT_TRUE(InTime([] { return Shown(EffectType::SKILL_ARCHER_EXPLOSION_MARKER) == 1; }));
  // Takes the target away from each marker while it is still shown. It must then leave the active
  // list within 0.6 seconds, or it would never be free for another arrow.
  for (const auto& marker :
       EffectManager::instance->GetActiveEffectList(EffectType::SKILL_ARCHER_EXPLOSION_MARKER))
    marker->Get<WorldMap_ExplosionArrow_Marker>()->SetMarker({}, 0);
  Wait(0.6);
  EXPECT_EQ(Shown(EffectType::SKILL_ARCHER_EXPLOSION_MARKER), 0u);
}

} // namespace
