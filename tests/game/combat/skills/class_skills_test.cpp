/*
 * Casts the skills of the four classes and checks whom they strike, how often and when, which
 * states they put on, and that nothing of them remains. Enter or EnterWith makes the hero and
 * switches his own control off, PostAt places targets that log the time of each hit, and Cast
 * presses the slot. Then time runs by Wait or, in coarser steps, by Pass, and the test compares
 * the posts' records, the unit's states and the effects in use. The caster must exist before
 * PostAt or Cast is called, since both work from him. A second Enter replaces him.
 */
#include "app/showrooms/training_team.h"
#include "combat/heroes/player_unit_controller2.h"
#include "combat/skills/archer/bow_skill_turret_obj.h"
#include "combat/skills/monster_missiles.h"
#include "combat/skills/states/pc_state_skill_character.h"
#include "core/effects/effect_manager.h"
#include "engine/drawing/camera.h"
#include "engine/host/input.h"
#include "hud/ui_buttons.h"
#include "kit/fight_game.h"
#include "stage/run/main.h"
#include "tables/rows/skill_tables.h"

namespace {

using enum E_CHARACTER;
using enum StateAttribute;

// So much health that a slime outlives the attacks of a test and dies when the test says so.
constexpr int health = 1'000'000;

// Stands still, and records the hits that it takes.
class Post : public SparringPartner {
 public:
  static void Describe(Kind<Post>& kind) { kind.Extends<SparringPartner>(); }

  using SparringPartner::Hit;
  // Hands the hit on first, so the post also takes damage and states as a unit does. Then it notes
  // the time, and keeps the strongest knock, so a weaker hit later doesn't hide it.
  void Hit(const Hit_Data& hit) override {
    SparringPartner::Hit(hit);
    times.push_back(Time().time);
    knock = std::max(knock, hit.isKnock);
  }
  // This form is merely counted. It costs no health and leaves the knock as it was.
  void Hit(const HitPair&) override { times.push_back(Time().time); }

  std::vector<double> times;
  int knock = Knock::none;
};

class ClassSkills : public FightGame {
 public:
  ClassSkills() { hero->Object().Destroy(); }

  // Ends with the hero idle and under the test's control. A failed ASSERT in here leaves this
  // function but not the test that called it.
  void Enter(E_CHARACTER heroClass, int grade = 1) {
    CharacterManager& team = TrainingTeam{.heroes = {heroClass}, .level = 10, .skillGrade = grade}.Create();
    Frame();
    team.ActiveCharacter();
    caster = team.GetCurrentCharacter()->Get<PlayerUnitController2>();
    caster->SetControll(false);
    ASSERT_TRUE(Rests());
  }

  // Enters with the skill on a button, and returns the slot.
  int EnterWith(std::int32_t skill) {
    // Class and grade are both derived from the skill, because a hero's slots hold what belongs to
    // his class at his grade. If the skill weren't there, the result would be the number of slots,
    // which is no valid slot.
    Enter(static_cast<E_CHARACTER>(SkillRow(skill)->skill_job), SkillFamily::Of(skill)->level);
    return static_cast<int>(std::ranges::find(Data().skill_ID, skill) - Data().skill_ID.begin());
  }

  // Turns a partner into an enemy: his own component makes way for a Post, and tag, layer and unit
  // type change, as different skills may look at different ones. The distances count from the
  // caster's place and heading at the time of the call.
  Ref<Post> PostAt(float ahead, float aside = 0) {
    const auto partner = AddPartner();
    SceneObject& object = partner->Object();
    partner->Remove();
    object.tag = "Enemy";
    object.layer = LayerNamed("Enemy");
    object.SetPosition(caster->Object().ToWorld({aside, 0, ahead}));
    object.Get<UnitData>()->unitType = UnitDataType::MONSTER;
    Post& post = object.Add<Post>();
    Frame(3);
    return post;
  }

  UnitData& Data() const { return *caster->unitData; }
  // Takes the cool time away first, so a repeated cast isn't refused. Tests of the cool time
  // itself must call BtnEventSkill directly.
  void Cast(int slot) const {
    caster->ClearCoolTime(ButtonOfSlot(slot));
    caster->BtnEventSkill(slot);
  }
  // With its gauge full, the slot plays its special skill at the next cast.
  void Charge(int slot) const { Data().special_skillAmount[slot] = Data().special_SkillMax[slot]; }
  // Gives him 7 seconds to return to IDLE, and tells whether he did.
  bool Rests() const {
    return Within(7, [&] { return caster->stateMgr->state == E_PC_State::IDLE; });
  }
  // Cool times are kept under the skill's number as text, and not by slot.
  bool CoolsDown(int slot) const {
    return Data().GetRemainCoolTime(std::to_string(Data().skill_ID[slot])) > 0;
  }
  // Runs 20 frames for a second, so 1.2 makes 24. What is less than 0.05 is cut off.
  static void Pass(double seconds) { Frame(static_cast<int>(seconds * 20), 0.05); }
  static bool Has(const UnitController& unit, StateAttribute type) {
    return unit.unitData->FindStateAttribute(type);
  }
  // A plain hit with the skill number 0, enough to set off a counter.
  static void Strike(const Post& attacker, SceneObject& target) {
    SendHit(target, {attacker.unitData, attacker.Object(), 0, false});
  }

  // Returns the names of the skills' effects that are in use.
  static std::vector<std::string> EffectsOut() {
    std::vector<std::string> names;
    for (const auto& pool : FindObject("Pool_Effects")->Children()) {
      for (const auto& effect : pool->Children()) {
        if (effect->Active()) names.push_back(effect->name);
      }
    }
    return names;
  }

  Ref<PlayerUnitController2> caster;
};

TEST_F(ClassSkills, EachOfThemDoesItsThingEndsCoolsDownAndLeavesNothingBehind) {
  // Groups of skills that need an exception below.
  constexpr std::int32_t charge = 3301, counter = 3310, catapult = 3413;
  for (const E_CHARACTER heroClass : {LONG_SWARD, Macho, BOW, SORCERER}) {
    for (int grade = 1; grade <= 3; ++grade) {
      Enter(heroClass, grade);
      for (int cast = 0; cast < 10; ++cast) {
        // Ten casts for five slots: the first round plays the plain skills, the second the special
        // ones. Cast 7 is slot 2 with a full gauge.
        const int slot = cast % 5;
        if (cast >= 5) Charge(slot);
        // Looked up after the gauge has been filled, since this can change which skill the slot
        // will play.
        const TableDataSkillInfo& skill = *SkillRow(Data().GetUserSkillID(slot));
        const TableDataSkillLevelUp& level = *SkillLevelRow(skill.reference_id, 1);
        SCOPED_TRACE(skill.reference_id);
        caster->Object().SetPosition(Vec3(0));
        const auto post = PostAt(2);
        Cast(slot);
        // A counter does nothing by itself, so the post has to strike first.
        if (skill.skill_group == counter) Strike(*post, caster->Object());

        const auto status = static_cast<StateAttribute>(level.status_id);
        // Skills with this target work on the caster, so success is read from his states and not
        // from hits on the post.
        const bool isBuff = level.apply_target == 3;
        EXPECT_TRUE(Within(3, [&] { return isBuff ? Has(*caster, status) : !post->times.empty(); }));
        EXPECT_TRUE(Rests());
        // The catapult may be cast again after its first time, so its slot stays ready here.
        EXPECT_EQ(CoolsDown(slot), skill.skill_group != catapult);
        // A special skill slows time down while it shows its cut-in, and has to restore it.
        EXPECT_EQ(Time().scale, 1);
        // Some hits and states arrive after the hero is idle again.
        Pass(1.2);
        // After a long charge, the post is behind the hero at the last hit.
        if (skill.skill_group != charge) EXPECT_GE(post->knock, level.Isknock);
        // Rows with a lower chance can fail to give their status, so they aren't checked.
        if (level.status_per == 10000 && !isBuff) EXPECT_TRUE(Has(*post, status));
        post->Object().Destroy();
        if (cast % 5 < 4) continue;
        // Twenty seconds after the fifth slot, time enough for the longest effect and buff of the
        // round to run out.
        Frame(80, 0.25);
        EXPECT_THAT(EffectsOut(), testing::IsEmpty());
        for (const auto buff : {INCREASE_ATTACK_SPD, INCREASE_DEF, HEAL_DOT, ATK_DAM_BUFF, RETURNSOUL_BUFF})
          EXPECT_FALSE(Has(*caster, buff)) << NameOf(buff);
      }
    }
  }
}

TEST_F(ClassSkills, TurnsHimOnlyToAFoeWithinReachOfHisWeapon) {
  Enter(LONG_SWARD);
  SceneObject& body = caster->Object();
  body.SetPosition(Vec3(0));
  body.SetRotation(LookRotation(right));
  // The slime is straight ahead at 3.5, while he looks to the right. It is too far for a sword, so
  // his heading must stay within one degree.
  Spawn(1, 3.5f);
  Cast(0);
  EXPECT_NEAR(Angle(body.Forward(), right), 0, 1);
}

TEST_F(ClassSkills, AFullGaugePlaysTheSpecialSkillOnceWithItsCutIn) {
  const int slot = EnterWith(3106);
  // The cut-in brings its own camera, which hangs below the hero while it lasts.
  const auto showsCutIn = [&] { return static_cast<bool>(caster->Object().GetBelow<Camera>()); };
  Charge(slot);
  Cast(slot);
  Frame(3);
  EXPECT_EQ(Data().currentUseSkillID, 3121);
  EXPECT_LT(Time().scale, 1);
  EXPECT_TRUE(showsCutIn());

  // Breaks the skill off in the middle. Leaving the state has to undo the slow time and the
  // camera, or both would stay for good.
  caster->stateMgr->SetStateForce(E_PC_State::IDLE);
  EXPECT_EQ(Time().scale, 1);
  EXPECT_FALSE(showsCutIn());
  // The first cast has used the gauge up, so the same slot plays its plain skill again.
  Cast(slot);
  EXPECT_EQ(Data().currentUseSkillID, 3106);
}

TEST_F(ClassSkills, OneThatCoolsIsRefusedUntilItsCoolTimeIsTakenAway) {
  const int slot = EnterWith(3106);
  Cast(slot);
  ASSERT_TRUE(Rests());
  // Straight to the button, as Cast would take the cool time away.
  caster->BtnEventSkill(slot);
  EXPECT_EQ(caster->stateMgr->state, E_PC_State::IDLE);
  // The cool time was started by the plain skill, but the slot now offers the special one.
  // Clearing must still find it.
  Data().curPossibleSkill[slot] = Data().special_skillID[slot]; // as if its gauge had filled meanwhile
  caster->ClearCoolTime(ButtonOfSlot(slot));
  caster->BtnEventSkill(slot);
  EXPECT_NE(caster->stateMgr->state, E_PC_State::IDLE);
}

TEST_F(ClassSkills, ASlotThatCantPlayItsSkillLetsTheHeroGo) {
  constexpr std::int32_t unknown = 3103;
  CharacterManager& team = TrainingTeam{{LONG_SWARD}}.Create();
  caster = team.GetCurrentCharacter()->Get<PlayerUnitController2>();
  // Set before the first frame, so the hero sets himself up with this number in the slot.
  Data().skill_ID[0] = unknown;
  Frame();
  team.ActiveCharacter();
  // The state is forced because the button might refuse such a slot. He must leave it by himself,
  // or he would be stuck.
  caster->stateMgr->SetStateForce(E_PC_State::SKILL_A);
  Frame(2);
  EXPECT_EQ(caster->stateMgr->state, E_PC_State::IDLE);
}

TEST_F(ClassSkills, TheTornadoStrikesInARhythmAsItTravels) {
  const int slot = EnterWith(3115);
  const auto near = PostAt(2), far = PostAt(6);
  Cast(slot);
  Wait(3);
  ASSERT_GE(near->times.size(), 2);
  ASSERT_FALSE(far->times.empty());
  // Five blows over 1.7 seconds are 0.34 apart.
  EXPECT_NEAR(near->times[1] - near->times[0], 1.7 / 5, 0.03);
  // The far post is struck after the near one's second blow, so the whirl travels and doesn't
  // cover both from the start.
  EXPECT_GT(far->times[0], near->times[1]);
}

TEST_F(ClassSkills, BloodlustPutsOnOneBodyAfterItsDelayAndTakesItOff) {
  const int slot = EnterWith(3118);
  const float speed = Data().attackSpeed;
  Cast(slot);
  // The buff begins between 1.3 and 1.7 seconds after the cast, and not with the button.
  Pass(1.3);
  EXPECT_EQ(Data().attackSpeed, speed);
  Pass(0.4);
  EXPECT_GT(Data().attackSpeed, speed);

  Pass(3);
  // The second cast comes while the first one's effect may still be out. A body that wasn't
  // replaced would appear as a second name in the list below.
  Cast(slot);
  Pass(8);
  EXPECT_THAT(EffectsOut(), testing::ElementsAre("BloodlustBody1(Clone)"));
  Pass(2);
  // Exactly the old value, so two casts haven't added up or left a remainder.
  EXPECT_EQ(Data().attackSpeed, speed);
}

TEST_F(ClassSkills, ABuffEndsWithItsOwnUnitOnly) {
  const std::pair<std::int32_t, StateAttribute> cases[] = {
      {3118, INCREASE_ATTACK_SPD}, {3304, INCREASE_DEF}, {3306, INCREASE_DEF}};
  for (const auto& [skill, status] : cases) {
    Cast(EnterWith(skill));
    Pass(3);
    ASSERT_TRUE(Has(*caster, status)) << skill;
    // The other unit stands far off and gets the same state from the same skill. Its death must
    // not end the caster's, even though skill and source agree.
    UnitData& other = *PostAt(20)->unitData;
    other.AddStateAttribute(Data(), skill, static_cast<int>(status), 9, 1);
    other.hp = 0;
    other.AllDelStateAttribute();
    Pass(1);
    EXPECT_TRUE(Has(*caster, status)) << skill;
    // Now the caster himself loses his states, and the effect has to go with the buff.
    Data().hp = 0;
    Data().AllDelStateAttribute();
    Pass(1);
    EXPECT_FALSE(Has(*caster, status)) << skill;
    EXPECT_THAT(EffectsOut(), testing::IsEmpty()) << skill;
  }
}

TEST_F(ClassSkills, WhoComesBackIntoTheCircleHasItsBuffOnce) {
  Cast(EnterWith(3304));
  Pass(3);
  // Hiding and showing him inside the circle makes him leave and enter it without a step.
  for (const bool isShown : {false, true}) {
    caster->Object().SetActive(isShown);
    Pass(0.2);
  }
  EXPECT_TRUE(Has(*caster, INCREASE_DEF));
  // If coming back had put the buff on twice, one of them could outlast the circle.
  Pass(9);
  EXPECT_FALSE(Has(*caster, INCREASE_DEF));
}

TEST_F(ClassSkills, AHasteFieldGivesItsBuffForTheTimeOfItsRow) {
  EnterWith(3118);
  // The field is fetched without a cast, so the time counts from Launch. The buff lasts more than
  // 10 and less than 11 seconds.
  const auto field =
      EffectManager::instance->Fetch(EffectType::SKILL_ATTACK_SPEED_FIELD, false)->Get<SkillObject>();
  field->Launch(Data(), forward, 3118);
  Pass(10);
  EXPECT_TRUE(Has(*caster, INCREASE_ATTACK_SPD));
  Pass(1);
  EXPECT_FALSE(Has(*caster, INCREASE_ATTACK_SPD));
}

TEST_F(ClassSkills, BuffsRaiseTheirStats) {
  // Lambdas without captures turn into plain function pointers, so each skill can carry the reader
  // of its stat. The last one adds 1, since that bonus may start at zero and couldn't be divided
  // by: from 0 to 0.25 it gives 1.25.
  const std::pair<std::int32_t, float (*)(const StatusData&)> cases[] = {
      {3304, [](const StatusData& stats) { return stats.GetDefencePoint(); }},
      {3504, [](const StatusData& stats) { return stats.GetMaxDamage(); }},
      {3510, [](const StatusData& stats) { return 1 + stats.GetReturnSoul(); }}};
  for (const auto& [skill, stat] : cases) {
    const int slot = EnterWith(skill);
    const float before = stat(*Data().statusData);
    Cast(slot);
    Pass(1.5);
    EXPECT_NEAR(stat(*Data().statusData) / before, 1.25, 0.1) << skill;
  }
}

TEST_F(ClassSkills, TheCounterWaitsTakesNoDamageAndAnswersTheFirstBlow) {
  const int slot = EnterWith(3310);
  const auto post = PostAt(2);
  const int hp = Data().hp;
  Cast(slot);
  // First without a blow: he still waits after 2.8 seconds, then gives up by himself and strikes
  // nobody.
  Pass(2.8);
  EXPECT_NE(caster->stateMgr->state, E_PC_State::IDLE);
  EXPECT_TRUE(Rests());
  EXPECT_TRUE(post->times.empty());

  Cast(slot);
  // Three blows 0.15 seconds apart. The first is answered, and the others must neither hurt him
  // nor bring a second answer.
  for (int blow = 0; blow < 3; ++blow, Pass(0.15)) Strike(*post, caster->Object());
  EXPECT_TRUE(Rests());
  EXPECT_EQ(post->times.size(), 1);
  EXPECT_EQ(Data().hp, hp);
}

TEST_F(ClassSkills, TheThirdChargeRunsByItself) {
  Cast(EnterWith(3303));
  EXPECT_TRUE(Rests());
  // His control is off and nobody is there to be followed, so the distance comes from the skill
  // itself.
  EXPECT_GT(glm::length(caster->Object().Position()), 6);
}

TEST_F(ClassSkills, OnlyTheHigherGradesOfThePlayersHeroAreSteered) {
  // Skill, whether he is a rival, and whether the arrow key should bend his way. The lower grades
  // ignore it, and a rival ignores it at the higher ones too.
  const std::tuple<std::int32_t, bool, bool> cases[] = {{3109, false, false}, {3110, false, true},
                                                        {3302, false, false}, {3303, false, true},
                                                        {3110, true, false},  {3303, true, false}};
  for (const auto& [skill, isRival, steers] : cases) {
    const int slot = EnterWith(skill);
    caster->Object().SetRotation(noRotation);
    const float start = caster->Object().Position().x;
    Cast(slot);
    // Set after the cast, so it decides the steering and not whether the skill starts.
    caster->isAutoChar = isRival;
    PostInput(KeyEvent{Key::Right, true});
    Wait(0.6);
    // Both his place and his heading must follow the key, or neither.
    EXPECT_EQ(caster->Object().Position().x - start > 0.1f, steers) << skill;
    EXPECT_EQ(caster->Object().Forward().x > 0.3f, steers) << skill;
    // A key left down would steer the next case from its first frame.
    PostInput(KeyEvent{Key::Right, false});
  }
}

TEST_F(ClassSkills, WhatPiercesStrikesEachInItsWayOnce) {
  // A large number of hits still gives one blow for each post, as nobody is struck twice by the
  // same shot. With zero hits the shot passes through without a blow.
  const std::pair<const char*, std::size_t> cases[] = {
      {R"(<PenetrateSkill at="Tip" moveSpeed="4" hitCount="20"/>)", 1},
      {R"(<LineMoveProjectile at="Tip" moveSpeed="4" hitCount="1"/>)", 1},
      {R"(<LineMoveProjectile at="Tip" moveSpeed="4" hitCount="0"/>)", 0}};
  Enter(LONG_SWARD);
  for (const auto& [component, blows] : cases) {
    const auto posts = {PostAt(3), PostAt(6)};
    // The mover sits on the child with the collider, so the tip moves while the root stays.
    const auto shot = Template(fmt::format(R"(<template name="Shot" y="1">
      <sphereCollider at="Tip" trigger="1" radius="1"/> {} </template>)",
                                           component))
                          ->Copy();
    shot->GetBelow<SkillObject>()->Launch(Data(), caster->Object().Forward(), 3115);
    // At a speed of 4 the tip covers 10 metres, well past the second post at 6.
    Wait(2.5);
    for (const auto& post : posts) {
      EXPECT_EQ(post->times.size(), blows) << component;
      post->Object().Destroy();
    }
    shot->Destroy();
  }
}

TEST_F(ClassSkills, TheRainFallsTwiceAndThrowsTheSecondTime) {
  const int slot = EnterWith(3401);
  const auto post = PostAt(5);
  Cast(slot);
  Wait(2.5);
  ASSERT_EQ(post->times.size(), 2);
  // The two falls are 0.8 seconds apart, measured from hit to hit, so the time of the cast doesn't
  // matter.
  EXPECT_NEAR(post->times[1] - post->times[0], 0.8, 0.04);
}

TEST_F(ClassSkills, ArrowsStrikeAsOftenAsTheirGradeSays) {
  // Numbers of hits on three posts in a row. The arrow hits the first one.
  const std::pair<std::int32_t, std::vector<std::size_t>> cases[] = {
      {3404, {1, 1, 0}}, {3405, {1, 2, 0}}, {3407, {3, 3, 0}}, {3409, {5, 5, 0}}};
  for (const auto& [skill, expected] : cases) {
    const int slot = EnterWith(skill);
    std::vector<Ref<Post>> posts;
    // The second post is near enough for what follows the arrow, the third at 9 is out of its
    // reach. With skill 3405, the first takes 1 hit, the second 2 and the third none.
    for (const float aside : {0.0f, 2.6f, 9.0f}) posts.push_back(PostAt(3, aside));
    Cast(slot);
    Pass(4);
    for (std::size_t index = 0; index < posts.size(); ++index) {
      EXPECT_EQ(posts[index]->times.size(), expected[index]) << skill << " on " << index;
      posts[index]->Object().Destroy();
    }
  }
}

TEST_F(ClassSkills, AChainHopsFiveTimesAndStrikesEachOnce) {
  const int slot = EnterWith(3410);
  std::vector<Ref<Post>> posts;
  for (int place = 0; place < 8; ++place) posts.push_back(PostAt(3 + static_cast<float>(place)));
  Cast(slot);
  Wait(5);
  std::vector<std::size_t> blows;
  for (const auto& post : posts) blows.push_back(post->times.size());
  // The first target and five hops make six posts, so two of the eight go free. Which ones these
  // are is left open.
  EXPECT_THAT(blows, testing::UnorderedElementsAre(1, 1, 1, 1, 1, 1, 0, 0));
}

TEST_F(ClassSkills, TheCatapultCoolsDownAfterASecondCastAndItsTurretsShootEveryTwoSeconds) {
  const int slot = EnterWith(3413);
  // Remembered because the row belongs to the table that all share. A skill that wrote its bonus
  // into it would change every later cast.
  const int bonus = SkillLevelRow(3413, 1)->adddmg_per;
  const auto post = PostAt(5);
  Cast(slot);
  Wait(3);
  EXPECT_EQ(post->times.size(), 1);
  // One hit after 3 seconds and four more in the next 8, which is one every two seconds.
  Pass(8);
  EXPECT_EQ(post->times.size(), 5);
  // The test casts three times. After this cast the slot is still ready, while the next one starts
  // the cool time.
  Cast(slot);
  EXPECT_FALSE(CoolsDown(slot));
  Pass(4);
  Cast(slot);
  EXPECT_TRUE(CoolsDown(slot));
  Pass(1);
  const auto turrets = FindAllInScene<Bow_SkillTurretObj>();
  // Two stand, though the skill was cast three times.
  ASSERT_EQ(turrets.size(), 2);
  EXPECT_NEAR(turrets[0]->Object().Position().y, caster->Object().Position().y, 0.01);
  EXPECT_EQ(SkillLevelRow(3413, 1)->adddmg_per, bonus);

  turrets[0]->life = 1;
  // With 1 left, a single hit is enough, and must take this one away without its twin.
  turrets[0]->Hit(HitPair{post->Object(), post->unitData});
  Pass(1);
  EXPECT_EQ(FindAllInScene<Bow_SkillTurretObj>().size(), 1);
  // The other runs out of time by itself.
  Pass(12);
  EXPECT_TRUE(FindAllInScene<Bow_SkillTurretObj>().empty());
}

TEST_F(ClassSkills, TheSorcererHealsHisSide) {
  Enter(SORCERER);
  Data().hp = 1;
  const auto partner = AddPartner();
  partner->Object().SetPosition(right * 2.0f);
  Cast(4);
  Pass(1.5);
  // A fiftieth of his maximum, 3.5 times over: with 1000 it makes 70. The 1 that he began with
  // lies within the tolerance.
  EXPECT_NEAR(Data().hp, Data().maxHp * 0.02 * 3.5, 3);
  const float rune = static_cast<float>(Data().maxHp) / 2;
  // The slot's skill isn't looked up. Each skill he has gets the rune's value, half of his
  // maximum.
  for (auto& [id, skill] : Data().dic_skillInfo) skill.rune_heal_value = rune;
  Cast(1);
  Pass(1.5);
  EXPECT_TRUE(Has(*partner, HEAL_DOT));
  // After 1.5 seconds a heal spread over time wouldn't have given that much yet, so the rune's
  // share must come in one piece.
  EXPECT_GT(static_cast<float>(Data().hp), rune) << "at once";
}

TEST_F(ClassSkills, TheFogLetsGoOfAllThoughOneOfThemHasDied) {
  const int slot = EnterWith(3507);
  MonsterController& slime = Spawn(1, 2.5f);
  // Otherwise the attack itself might kill the slime before the fog is tested.
  slime.unitData->SetUnitHP(health, health);
  const auto post = PostAt(5.5f); // beyond the reach of the attack, but within the fog
  Cast(slot);
  Pass(1);
  ASSERT_TRUE(Has(*post, SLOW));
  Pass(3.8);
  // It dies 4.8 seconds after the cast, shortly before the fog lifts. The fog then meets a dead
  // unit among those it has slowed, and must still release the post.
  slime.stateMgr->ChangeState(E_MonsterState::DIE);
  Pass(1);
  EXPECT_FALSE(Has(*post, SLOW));
}

TEST_F(ClassSkills, ABookPoisonsAndARuneShortensTheCoolTime) {
  const int slot = EnterWith(3109);
  Skill_Info& skill = Data().dic_skillInfo[3109];
  // Read before the rune is set, as the basis for the comparison below.
  const float seconds = Data().GetSkillCoolTime("3109");
  skill.SetSkillBookOption(1001001, 5, 10000, 1000);
  skill.SetRuneOption(1, 1);
  // The cool time is set anew for the rune to enter into it: 10 seconds become 9.5.
  Data().SetSkillCoolTime(Data().unitId, 3109, "", 1);
  EXPECT_FLOAT_EQ(Data().GetSkillCoolTime("3109"), seconds * 0.95f);
  const auto post = PostAt(2);
  Cast(slot);
  EXPECT_TRUE(Within(2, [&] { return Has(*post, POISON_DOT); }));
}

TEST_F(ClassSkills, TheEarlierSkillsStrikeWhenTheyAreStarted) {
  LoadTemplate("Prefabs/HUD/Pools")->Copy();
  const std::pair<std::int32_t, const char*> cases[] = {
      {3101, "SkillB"}, {3104, "SkillA_1"}, {3201, "Skill.Rain"}, {3203, "Skill.Turret"}};
  for (const auto& [skill, motion] : cases) {
    Enter(static_cast<E_CHARACTER>(SkillRow(skill)->skill_job));
    caster->isAutoChar = true;
    Data().FetchPrefab(skill, SkillManager::ofHero);
    const auto post = PostAt(2);
    // Runs the skill without the state machine. The component is started, the machine is switched
    // off so that it can't take the hero back to IDLE, and the motion is played by hand, whose
    // events deliver the blow.
    caster->stateMgr->GetSkillComponent(skill)->ActivateState();
    caster->stateMgr->SetEnabled(false);
    caster->animator->Play(motion);
    EXPECT_TRUE(Within(3, [&] { return !post->times.empty(); })) << skill;
    post->Object().Destroy();
  }
}

TEST_F(ClassSkills, ASlotCastsTheEarlierSkillsToo) {
  for (const std::int32_t skill : {3101, 3104, 3201, 3203}) {
    Enter(static_cast<E_CHARACTER>(SkillRow(skill)->skill_job));
    // The hero was set up without this skill, so its prefab has to be fetched before the slot can
    // cast it.
    Data().FetchPrefab(skill, SkillManager::ofHero);
    Data().skill_ID[0] = skill;
    caster->BtnEventSkill(0);
    // The state goes by the slot and not by the skill: the first slot leads to SKILL_A for all
    // four.
    EXPECT_EQ(caster->stateMgr->state, E_PC_State::SKILL_A) << skill;
    EXPECT_TRUE(Within(3, [&] { return caster->stateMgr->state == E_PC_State::IDLE; })) << skill;
  }
}

TEST_F(ClassSkills, ASecondClickFollowsTheSwingUp) {
  Enter(LONG_SWARD);
  Interface(R"(<include template="Prefabs/HUD/FieldPad" at="Pad"/>)"); // too late for this hero's own skills
  // The first swing goes forward, so a hit on this post comes from the second.
  const auto behind = PostAt(-1.5f);
  const auto swing = caster->stateMgr->GetSkillComponent(3104);
  caster->stateMgr->SetEnabled(false);
  swing->ActivateState();
  caster->animator->Set("State", 0); // otherwise the animator would return to the idle state
  caster->animator->Play("SkillA_1");
  // The click has to fall into the first swing, after it has begun and before it ends.
  Wait(0.45);
  UI_Buttons::GetEventListener(E_BUTTONS::SKILL1)->click.Run();
  EXPECT_TRUE(Within(2, [&] {
    // With the machine switched off nobody else calls this, and the click would have no effect.
    swing->UpdateCustom();
    return caster->animator->In("SkillA_2");
  }));
  EXPECT_TRUE(Within(2, [&] { return !behind->times.empty(); }));
  swing->DeactivateState();
}

TEST_F(ClassSkills, AShotThatWaitsStrikesOnlyThoseWhoStay) {
  for (const char* path : {"Prefabs/MonsterSkill/TowerShell", "Prefabs/MonsterSkill/Mine"}) {
    const auto stays = AddPartner(), leaves = AddPartner();
    const auto shot = LoadTemplate(path)->Copy()->Get<Projectile>();
    shot->Activate({stays->unitData, shot->Object(), 0, false}, forward);
    // Neither shot may strike on arrival. In this half second both partners are still in its
    // reach.
    Pass(0.5);
    EXPECT_TRUE(stays->skillsFelt.empty()) << path;
    // Just outside the reach, so who is hit depends on the place at the moment of the burst and
    // not at the start.
    leaves->Object().SetPosition(right * 2.1f);
    Pass(1);
    EXPECT_EQ(stays->skillsFelt.size(), 1) << path;
    EXPECT_TRUE(leaves->skillsFelt.empty()) << path;
    EXPECT_FALSE(shot->Object().Active());
  }
}

TEST_F(ClassSkills, OneOfTwinBoltsStrikes) {
  const auto target = AddPartner();
  // A little to the right, in the way of one of the two bolts.
  target->Object().SetPosition(forward * 4.0f + right * 0.8f);
  const auto shot = LoadTemplate("Prefabs/MonsterSkill/TwinBolt")->Copy(up)->Get<Projectile>();
  shot->Activate({target->unitData, shot->Object(), 0, false}, forward);
  Wait(1);
  // Exactly one hit: the pair doesn't strike twice, and ends as a whole once one of them has
  // struck.
  EXPECT_EQ(target->skillsFelt.size(), 1);
  EXPECT_FALSE(shot->Object().Active());
}

} // namespace
