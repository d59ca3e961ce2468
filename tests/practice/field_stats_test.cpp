/*
 * Measures in simulated fights what hero stats, buffs and conditions are worth, and checks the
 * results against ranges. FieldStats sets up a hero, two dummy monsters and a rival, and its
 * measuring methods each boil a situation down to one number, often a sum over many hits. A test
 * takes that number, changes the hero through Give or GiveBuff, takes it again and compares the
 * two. The hero is shared by the cases of a test, so a change has to be undone before the next
 * case, or it would count there too. Conditions reuses the fixture for states that the hero causes
 * or suffers.
 */
#include "engine/base/format.h"
#include "kit/monster_game.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "player/stats/status_data.h"
#include "practice/field/buffs.h"
#include "practice/field/hero_attacks.h"
#include "practice/field/rewards.h"
#include "practice/items/random_options.h"
#include "practice/player/hero_stats.h"
#include "practice/world/party/party.h"
#include "protocol/hero/skills.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/kinds/state_attribute.h"
#include "tables/table_manager.h"

namespace {

using enum StatusOptionType;

class FieldStats : public MonsterGame {
 public:
  static constexpr std::int32_t plainBlow = 1001, hundredCuts = 3106;

  void SetUp() override {
    // The steps below need the client and the zone from the base class, so a fatal failure there
    // has to end this method as well.
    ASSERT_NO_FATAL_FAILURE(MonsterGame::SetUp());
    // IsBoss sorts the two dummies into their pointers, so the list must hold one boss and one
    // common monster; otherwise a pointer would stay null.
    for (const auto& [spawn, place] : {std::pair{slime, vector2{102, 100}}, {drake, vector2{100, 102}}}) {
      const auto dummy = practice::ZoneMonster::Make(spawn);
      dummy->position = dummy->home = place;
      dummy->Hold(1e6);
      Zone().Add(dummy);
      (dummy->IsBoss() ? boss : common) = dummy;
    }
    // Rates are in ten-thousandths, so this adds a chance of 100%. It takes one source of
    // randomness out of the sums and gives CRI_DAMAGE_RATE something to raise.
    Give(CRI_CHANCE_RATE, 10'000);
    // A dodged hit would change the sums below.
    Give(AVOID_RATE, -practice::HeroStats(Leader()).Total(AVOID_RATE));
    rival = Stranger("Rook", {101, 101});
    // The rival needs a critical chance and attribute points so that the hero's resistances have
    // something to take away. The chance is 50%, which is why BeStruckByRival needs more blows
    // than the other sums.
    for (const auto& [stat, value] : {std::pair{ATK_DMG_VALUE, 1000},
                                      {CRI_CHANCE_RATE, 5000},
                                      {CRI_DAMAGE_RATE, 10'000},
                                      {ATTRIBUTE_DRAGON_ATT_POINT, 400},
                                      {ATTRIBUTE_DEMON_ATT_POINT, 400},
                                      {ATTRIBUTE_TAOIST_ATT_POINT, 400}})
      rival->Leader().bookStats[static_cast<std::int32_t>(stat)] = static_cast<float>(value);
  }

  // Adds to the stat instead of setting it, so the same call with the negative value undoes it and
  // keeps what SetUp gave.
  void Give(StatusOptionType stat, float value) {
    Leader().bookStats[static_cast<std::int32_t>(stat)] += value;
  }

  // Looks the leader up at each call, because NoClassStepWeakensTheCombo changes player->leader
  // midway. A reference kept from before that would still mean the former hero.
  practice::Hero& Leader() { return Client().player->Leader(); }
  practice::ZoneHero& Fighter() { return *Zone().HeroOf(Client()); }

  static practice::HeroAttack Attack(practice::Zone& zone, practice::ZoneHero& hero, std::int32_t skill) {
    return {zone, hero, practice::HeroAttack::RowOf(hero, skill), hero.position, hero.direction};
  }

  // These functions add up many hits, so that random numbers don't decide the result.
  float Strike(practice::ZoneMonster& target, std::int32_t skill) {
    practice::Zone zone = Zone();
    float sum = 0;
    for (int i = 0; i < rounds; ++i) {
      // Filling the health up before each blow keeps the target alive, however much damage a stat
      // adds.
      target.hp = target.maxHp = dummyHealth;
      // The result is used without a check, so a blow at the dummy must land. The methods in which
      // the hero is struck do check, because a hit on the hero can be avoided.
      sum += static_cast<float>(Attack(zone, Fighter(), skill).Strike(target.objectId, 0)->damage);
    }
    return sum;
  }
  float BeStruckByRival() {
    practice::Zone zone = Zone();
    const auto hero = zone.Find<practice::ZoneHero>(rival->location.objectId);
    float sum = 0;
    for (int i = 0; i < 5 * rounds; ++i) {
      // The hero starts each blow at full health, so that the blows before it can't add up and
      // kill.
      Fighter().SetHp(Fighter().MaxHp());
      const auto hit = Attack(zone, *hero, plainBlow).Strike(Fighter().objectId, 0);
      sum += hit ? static_cast<float>(hit->damage) : 0;
    }
    return sum;
  }
  float BeStruck(practice::ZoneMonster& attacker) {
    practice::Zone zone = Zone();
    float sum = 0;
    // The attacker's health is filled once, before the loop, so that reflected damage adds up over
    // the rounds. HurtAttacker reads that loss afterwards.
    attacker.hp = attacker.maxHp = dummyHealth;
    for (int i = 0; i < rounds; ++i) {
      Fighter().SetHp(Fighter().MaxHp());
      const auto hit = practice::ApplyDamage(zone, Fighter().objectId, {attacker.objectId, 1000});
      sum += hit ? static_cast<float>(hit->damage) : 0;
    }
    return sum;
  }

  // The methods from here on bind the target and the skill, because Effect::measure can only point
  // to a method that takes no arguments and returns a float.
  float Strike(std::int32_t skill) { return Strike(*common, skill); }
  float StrikeCommon() { return Strike(plainBlow); }
  float StrikeBoss() { return Strike(*boss, plainBlow); }
  float UseSkill() { return Strike(hundredCuts); }
  float BeStruckByCommon() { return BeStruck(*common); }
  float BeStruckByBoss() { return BeStruck(*boss); }
  // The sum that BeStruck returns is of no use here; what counts is how far the dummy's health has
  // fallen below the dummyHealth that BeStruck gave it.
  float HurtAttacker() {
    BeStruck(*common);
    return static_cast<float>(dummyHealth - common->hp);
  }
  float Steal() {
    // With 1 health at the start there is room to heal, so a result above 1 has been gained during
    // the blows.
    Fighter().SetHp(1);
    StrikeCommon();
    return static_cast<float>(Fighter().Hp());
  }
  // Returns the damage over time, or the reflected damage.
  std::int32_t Fester() {
    practice::Zone zone = Zone();
    // The blow ignores defence, so a result other than 100 would come from some other adjustment
    // in ApplyDamage.
    const practice::Blow blow{.attackerId = boss->objectId, .damage = 100, .ignoresDefence = true};
    return practice::ApplyDamage(zone, Fighter().objectId, blow)->damage;
  }
  float Rest() {
    // At full health there would be nothing to regenerate, so the wait starts from 1.
    Fighter().SetHp(1);
    Wait(5);
    return static_cast<float>(Fighter().Hp());
  }
  float Live() { return static_cast<float>(Fighter().MaxHp()); }
  float WaitForSkill() {
    practice::Zone zone = Zone();
    // The attack is only built to ask for its cooldown; it strikes nobody and leaves the hero as
    // he was.
    return static_cast<float>(Attack(zone, Fighter(), hundredCuts).CoolTime());
  }
  float Run() { return practice::AbilitiesOf(Fighter()).moveSpeed; }
  float Swing() { return practice::AbilitiesOf(Fighter()).attackSpeed; }
  float Learn() {
    return Hunt([this] { return static_cast<float>(Leader().totalExp); });
  }
  float Earn() {
    return Hunt([this] { return static_cast<float>(Leader().purse.Amount(WealthType::Gold)); });
  }
  float Find() {
    return Hunt([this] {
      float items = 0;
      // Adds up quantities, not stacks, so that a drop that joins an existing stack counts too.
      for (const auto& [id, stack] : Leader().bag.stacks) items += static_cast<float>(stack.item_qty);
      return items;
    });
  }

 private:
  static constexpr int rounds = 60;

  // Gives the reward for the common monster 60 times without a fight and returns how much the
  // total has grown. Taking the difference lets exp, gold and items pile up over the cases without
  // disturbing the next one.
  float Hunt(auto count) {
    practice::Zone zone = Zone();
    const float before = count();
    for (int i = 0; i < rounds; ++i) practice::Reward(zone, Fighter(), *common);
    return count() - before;
  }

  std::shared_ptr<practice::ZoneMonster> common, boss;
  std::shared_ptr<practice::Player> rival;
};

// One row of the table: after value is added to stat, the measure must lie above least and at or
// below most, both times the measure without it. A most below 1 therefore demands a drop, as for
// DEF_VALUE, where the damage must fall to between 10% and 90%.
struct Effect {
  StatusOptionType stat;
  float value;
  float (FieldStats::*measure)();
  float least, most; // shares of the value without the stat
};

// Stands for no upper limit where only a rise matters.
constexpr float any = 1e9f;
// Some stats have a second row for a case in which they must not count: SKILL_BONUS_VALUE at least
// doubles a skill but has to leave a plain blow between 0.8 and 1.25. Narrow ranges check the size
// as well: 2000 of MOV_SPD_RATE is 20%, so the speed must come out near 1.2.
// NoRandomOptionIsWorthNothing reads this table too, so removing the last row of a stat can make
// that test fail.
constexpr Effect effects[] = {
    {STR_VALUE, 500, &FieldStats::StrikeCommon, 1.1f, any},
    {DEX_VALUE, 500, &FieldStats::StrikeCommon, 1.02f, any},
    {INT_VALUE, 500, &FieldStats::Live, 1.01f, any},
    {VIT_VALUE, 500, &FieldStats::Live, 1.1f, any},
    {ATK_DMG_VALUE, 1000, &FieldStats::StrikeCommon, 1.1f, any},
    {HP_VALUE, 1000, &FieldStats::Live, 1.01f, any},
    {DEF_VALUE, 1000, &FieldStats::BeStruckByCommon, 0.1f, 0.9f},
    {CRI_CHANCE_RATE, -10'000, &FieldStats::StrikeCommon, 0.4f, 0.8f},
    {CRI_DAMAGE_RATE, 10'000, &FieldStats::StrikeCommon, 1.2f, 2},
    {DMG_BONUS_VALUE, 10'000, &FieldStats::StrikeCommon, 2, any},
    {SKILL_BONUS_VALUE, 10'000, &FieldStats::UseSkill, 2, any},
    {SKILL_BONUS_VALUE, 10'000, &FieldStats::StrikeCommon, 0.8f, 1.25f},
    {DMG_BONUS_MOB_VALUE, 10'000, &FieldStats::StrikeCommon, 2, any},
    {DMG_BONUS_BOSS_VALUE, 10'000, &FieldStats::StrikeBoss, 2, any},
    {DMG_BONUS_BOSS_VALUE, 10'000, &FieldStats::StrikeCommon, 0.8f, 1.25f},
    {DMG_REDUCE_MOB_VALUE, 300, &FieldStats::BeStruckByCommon, 0.2f, 0.8f},
    {DMG_REDUCE_BOSS_VALUE, 500, &FieldStats::BeStruckByBoss, 0.2f, 0.8f},
    {AVOID_RATE, 5000, &FieldStats::BeStruckByCommon, 0.2f, 0.8f},
    {IMMUNE_RATE, 5000, &FieldStats::BeStruckByCommon, 0.2f, 0.8f},
    {REFLECT_RATE, 5000, &FieldStats::HurtAttacker, 1, any},
    {CRITICAL_PERCENTAGE_REGIST, 5000, &FieldStats::BeStruckByRival, 0.2f, 0.8f},
    {CRITICAL_DAMAGE_REGIST, 10'000, &FieldStats::BeStruckByRival, 0.2f, 0.85f},
    {ATTRIBUTE_HUMAN_ATT_POINT, 400, &FieldStats::StrikeCommon, 1.03f, 1.4f},
    {ATTRIBUTE_DRAGON_ATT_POINT, 400, &FieldStats::StrikeCommon, 1.03f, 1.4f},
    {ATTRIBUTE_DEMON_ATT_POINT, 400, &FieldStats::StrikeCommon, 1.03f, 1.4f},
    {ATTRIBUTE_TAOIST_ATT_POINT, 400, &FieldStats::StrikeCommon, 1.03f, 1.4f},
    {ATTRIBUTE_HUMAN_DEF_POINT, 400, &FieldStats::BeStruckByBoss, 0.95f, 0.99f},
    {ATTRIBUTE_DRAGON_DEF_POINT, 400, &FieldStats::BeStruckByRival, 0.7f, 0.98f},
    {ATTRIBUTE_DEMON_DEF_POINT, 400, &FieldStats::BeStruckByRival, 0.7f, 0.98f},
    {ATTRIBUTE_TAOIST_DEF_POINT, 400, &FieldStats::BeStruckByRival, 0.7f, 0.98f},
    {REDUCE_BASE_COOLTIME_RATE, 2000, &FieldStats::WaitForSkill, 0.7f, 0.9f},
    {HP_STEAL_RATE, 1000, &FieldStats::Steal, 2, any},
    {HP_REGEN_VALUE, 1000, &FieldStats::Rest, 1.5f, any},
    {HP_REGEN_RATE, 1000, &FieldStats::Rest, 1.5f, any},
    {MOV_SPD_RATE, 2000, &FieldStats::Run, 1.15f, 1.21f},
    {ATK_SPD_RATE, 2000, &FieldStats::Swing, 1.1f, 1.21f},
    {GETITEM_EXP_RATE, 10'000, &FieldStats::Learn, 1.7f, 2.1f}, // weak monsters give few points
    {GETITEM_GOLD_RATE, 10'000, &FieldStats::Earn, 1.6f, 2.5f},
    {GETITEM_ITEMDROP_RATE, 20'000, &FieldStats::Find, 1.5f, any},
};

TEST_F(FieldStats, WhatAHeroHasCounts) {
  for (const Effect& effect : effects) {
    SCOPED_TRACE(fmt::format("{} {}", NameOf(effect.stat), effect.value));
    const float without = (this->*effect.measure)();
    Give(effect.stat, effect.value);
    const float with = (this->*effect.measure)();
    // Takes the stat away again before the next row, which may measure the same thing.
    Give(effect.stat, -effect.value);
    // The comparison is strict, so a stat whose measure was 0 before has to produce something. If
    // no damage was reflected before, for instance, REFLECT_RATE needs a result above 0.
    EXPECT_GT(with, effect.least * without);
    // The floor of 1 keeps the upper limit usable when the measure was 0, since most times 0 would
    // allow no gain at all.
    EXPECT_LE(with, effect.most * std::max(without, 1.0f));
  }
}

TEST_F(FieldStats, EachHitOfASkillDoesWhatItsTextSays) {
  // Both sums cover the same number of rounds, so their ratio is that of a single use: 3.75, give
  // or take 0.3.
  EXPECT_NEAR(UseSkill() / StrikeCommon(), 3 * 1.25f, 0.3f); // its first section has three hits of 125%
}

// A higher class step adds a blow to the combo. Each blow takes about the same time, so the added one must be
// worth as much as the others, or the step would make the hero weaker.
TEST_F(FieldStats, NoClassStepWeakensTheCombo) {
  constexpr float chance = 0.02f; // by which random damage may differ
  for (const E_CHARACTER heroClass : practice::heroClasses) {
    // The leader has to change first, because the Leader() calls in the next line then refer to
    // the hero of this class.
    Client().player->leader = static_cast<std::uint32_t>(heroClass);
    Leader() = practice::OrdinaryHero(Leader().heroClass, practice::Hero::grownLevel);
    // The hero was just replaced by one made from class and level alone, so the bonus from SetUp
    // is gone. This pushes the critical chance down to nothing, as critical hits would scatter the
    // sums by more than the 2% allowed.
    Give(CRI_CHANCE_RATE, -10'000);
    const auto& steps = TableManager::instance->tableDataJobStep;
    float sum = 0, average = 0;
    // The loop ends at the first step without a row. The count of blows carries over from step to
    // step, so only the added blows are struck and their damage joins the sum.
    for (int step = 1, blows = 0; const auto *row = steps.GetData(Leader().heroClass, step); ++step) {
      while (blows < row->normalAttackCount) sum += Strike(Leader().Class().attackStart_ID + blows++);
      // Suppose three blows average 6200. A fourth of 5800 brings the average to 6100, which
      // passes because the limit is 6076; a fourth of 5000 brings it to 5900 and fails. At the
      // first step the former average is 0.
      const float before = std::exchange(average, sum / static_cast<float>(blows));
      EXPECT_GT(average, before * (1 - chance)) << NameOf(heroClass) << ", step " << step;
    }
  }
}

TEST_F(FieldStats, BuffsCountAsEquipmentDoes) {
  struct Case {
    StateAttribute status;
    float value;
    float (FieldStats::*measure)();
  };
  for (const auto& [status, value, measure] :
       {Case{StateAttribute::ATTACKDAMAGE, 3000, &FieldStats::StrikeCommon},
        {StateAttribute::CRITICALATTACK, 10'000, &FieldStats::StrikeCommon},
        {StateAttribute::HEALTH, 2000, &FieldStats::Live},
        {StateAttribute::HP_UP_VALUE, 10'000, &FieldStats::Live}}) {
    SCOPED_TRACE(NameOf(status));
    practice::Zone zone = Zone();
    const std::uint16_t buff = practice::BuffWithStatus(static_cast<std::int32_t>(status));
    const float without = (this->*measure)();
    // The buff lasts 60 seconds, longer than a case needs, so it has to be ended by hand below.
    practice::GiveBuff(zone, Fighter().objectId, {buff, 60, value});
    EXPECT_GT((this->*measure)(), 1.15f * without);
    practice::EndBuff(zone, Fighter().objectId, buff);
    // This limit lies under the 1.15 above, so a buff that stayed on can't pass both checks.
    EXPECT_LT((this->*measure)(), 1.1f * without);
  }
}

// A tonic for attack or defence is worth as much as equipment with the same value.
TEST_F(FieldStats, PointsFromBuffsCountAsThoseFromEquipment) {
  struct Case {
    StateAttribute status;
    StatusOptionType stat;
    float (FieldStats::*measure)();
  };
  constexpr float points = 100;
  for (const auto& [status, stat, measure] :
       {Case{StateAttribute::ATTACK_DAMAGE_VALUE, ATK_DMG_VALUE, &FieldStats::UseSkill},
        {StateAttribute::DEFENCE_VALUE, DEF_VALUE, &FieldStats::BeStruckByCommon}}) {
    SCOPED_TRACE(NameOf(status));
    practice::Zone zone = Zone();
    const std::uint16_t buff = practice::BuffWithStatus(static_cast<std::int32_t>(status));
    practice::GiveBuff(zone, Fighter().objectId, {buff, 60, points});
    const float buffed = (this->*measure)();
    // The buff ends before the equipment stat is given, so that each is measured alone and the two
    // never add up.
    practice::EndBuff(zone, Fighter().objectId, buff);
    Give(stat, points);
    EXPECT_NEAR(buffed / (this->*measure)(), 1, 0.1);
    Give(stat, -points);
  }
}

TEST_F(FieldStats, AWeakerBuffFollowsTheStrongerOne) {
  const std::uint16_t buff =
      practice::BuffWithStatus(static_cast<std::int32_t>(StateAttribute::INCREASE_DEF));
  // The state and the stat share a number here, so the state can be cast to ask for the gain.
  const auto value = [this] {
    return practice::BuffedGain(Leader(), StatusOptionType(StateAttribute::INCREASE_DEF));
  };
  using Buffs = std::vector<practice::Buff>;
  // The same buffs come in different orders, as the result must not depend on which came first.
  // After 3 seconds the strongest counts; after 6 those of 4 and 5 seconds are over and 1000 is
  // left; after 9 nothing is left, so the next list starts clean.
  for (const Buffs& buffs : {Buffs{{buff, 4, 3000}, {buff, 8, 1000}},
                             {{buff, 8, 1000}, {buff, 4, 3000}},
                             {{buff, 4, 3000}, {buff, 8, 1000}, {buff, 5, 2000}},
                             {{buff, 5, 2000}, {buff, 8, 1000}, {buff, 4, 3000}}}) {
    practice::Zone zone = Zone();
    for (const practice::Buff& each : buffs) practice::GiveBuff(zone, Fighter().objectId, each);
    Wait(3);
    EXPECT_EQ(value(), 3000);
    Wait(3);
    EXPECT_EQ(value(), 1000);
    Wait(3);
    EXPECT_EQ(value(), 0);
  }
  practice::Zone zone = Zone();
  for (const practice::Buff& each : Buffs{{buff, 8, 1000}, {buff, 4, 3000}})
    practice::GiveBuff(zone, Fighter().objectId, each);
  Wait(2);
  // Renewed after 2 seconds, the stronger buff lasts until second 6. The check comes at second 7,
  // when the weaker one still has a second to run.
  practice::GiveBuff(zone, Fighter().objectId, {buff, 4, 3000});
  Wait(5);
  EXPECT_EQ(value(), 1000) << "though the stronger one was renewed";
}

TEST_F(FieldStats, TheSheetCountsBuffsAsFightsDo) {
  // A rate from equipment joins the two buffs, so the sheet and the fight must also agree on how
  // these are combined.
  Give(HP_RATE, 3000);
  for (const auto& [status, value] :
       {std::pair{StateAttribute::TARISMAN_INCREASE_HP, 1000}, {StateAttribute::HP_UP_VALUE, 500}}) {
    practice::Zone zone = Zone();
    practice::GiveBuff(
        zone, Fighter().objectId,
        {practice::BuffWithStatus(static_cast<std::int32_t>(status)), 60, static_cast<float>(value)});
  }
  // The request has to follow the buffs, because the sheet shows the numbers from the reply. The
  // wait gives that reply time to arrive.
  SendRequest(Request_Hero_StatWindow_AllInfos(WorldMap_CM_Protocol::CM_HERO_STATWINDOW_ALLINFOS));
  Wait(1);
  EXPECT_NEAR(UserInfo::instance().GetCurrentCharacterStatusData().GetMaxHP(), Live(), 2);
}

// Conditions have the numbers of their states. The tests below cover them and the cooldowns.
TEST_F(FieldStats, NoRandomOptionIsWorthNothing) {
  constexpr int firstCondition = 11000;
  for (const auto* option : practice::randomOptionTable->GetDatas()) {
    const StatusOptionType stat{option->reference_id};
    // A random option below 11000 needs a row in effects, apart from the one named here, so an
    // option added without a row fails this test.
    EXPECT_TRUE(option->reference_id >= firstCondition || stat == REDUCE_ATTACK_COOLTIME_RATE ||
                std::ranges::count(effects, stat, &Effect::stat) > 0)
        << option->reference_id;
  }
}

// A condition that the hero causes, or suffers if a monster causes it.
class Conditions : public FieldStats, public testing::WithParamInterface<StateAttribute> {
 public:
  // Returns how often the condition takes hold of the target, of 100 attempts.
  int Count(std::uint32_t attacker, std::uint32_t target) {
    int count = 0;
    for (int i = 0; i < 100; ++i) {
      // Cause ends the condition after each attempt; otherwise one success would still be there at
      // the next attempt and count again.
      if (Cause(attacker, target, 5000)) ++count;
    }
    return count;
  }
  // Returns the seconds until the condition ends, and the health that it costs.
  std::pair<double, std::int64_t> Suffer(std::uint32_t attacker, std::uint32_t target) {
    const std::int64_t before = HealthOf(target);
    // A chance of 200% stays above 100% even after the hero's resistance takes 40% off, so the
    // condition surely takes hold. It isn't ended by hand, because its length is what the loop
    // measures.
    Cause(attacker, target, 20'000, false);
    double seconds = 0;
    // The time is counted in steps of 0.1 seconds, so it can run slightly past the real end.
    for (; practice::HasBuff(Zone(), target, Buff()); seconds += 0.1) Wait(0.1);
    return {seconds, before - HealthOf(target)};
  }

 private:
  static std::uint16_t Buff() { return practice::BuffWithStatus(static_cast<std::int32_t>(GetParam())); }

  // An id that belongs to no monster is taken for the hero's.
  std::int64_t HealthOf(std::uint32_t id) {
    const auto monster = Zone().Find<practice::ZoneMonster>(id);
    return monster ? monster->hp : Fighter().Hp();
  }
  bool Cause(std::uint32_t attacker, std::uint32_t target, float chance, bool ends = true) {
    practice::Zone zone = Zone();
    practice::SkillStatus status;
    status.id = static_cast<std::int32_t>(GetParam());
    status.chance = chance;
    status.value = 1000;
    status.seconds = 1.5;
    practice::Afflict(zone, target, status, attacker, 100);
    // Has to be read before EndBuff, which would remove the answer.
    const bool has = practice::HasBuff(zone, target, Buff());
    if (ends) practice::EndBuff(zone, target, Buff());
    return has;
  }
};

TEST_P(Conditions, EquipmentStrengthensAndWeakensThem) {
  // Turns the state's number into that of a stat: a state numbered 10,003 gives 11,003 for base
  // 11,000.
  const auto stat = [](int base) {
    return static_cast<StatusOptionType>(static_cast<int>(GetParam()) - 10'000 + base);
  };
  Fighter().SetHp(Fighter().MaxHp());
  // Stun and slowness cost no health, so their damage can't change and isn't compared.
  const bool hurts = GetParam() != StateAttribute::STUN && GetParam() != StateAttribute::SLOW;
  for (const bool causes : {true, false}) {
    const std::uint32_t hero = Fighter().objectId, foe = AddDummy({103, 103})->objectId;
    const auto [attacker, target] = causes ? std::pair{hero, foe} : std::pair{foe, hero};
    // The stats that resist a condition are numbered 100 above those that strengthen it.
    const int offset = causes ? 0 : 100;
    const auto [seconds, damage] = Suffer(attacker, target);
    const int count = Count(attacker, target);
    // The bases stand for chance, duration and damage, in this order. The last needs a different
    // value for each side: 500 when the hero causes the condition, 5000 when he resists it.
    for (const auto& [base, value] : {std::pair{11'000, 4000}, {12'000, 5000}, {13'000, 500}})
      Give(stat(base + offset), static_cast<float>(causes ? value : base == 13'000 ? 5000 : value));
    const auto [secondsWith, damageWith] = Suffer(attacker, target);
    const int countWith = Count(attacker, target);
    // With 100 attempts at 50% the count typically strays by about 5, so 25 leaves ample room. The
    // stats then move the chance by 40%, to 90 or to 10.
    EXPECT_NEAR(count, 50, 25);
    EXPECT_NEAR(countWith, causes ? 90 : 10, 15);
    // The condition lasts 1.5 seconds by itself, so about 2.25 are expected with the stronger one
    // and 0.75 with the weaker. The tolerance covers the steps in which Suffer counts.
    EXPECT_NEAR(secondsWith, seconds * (causes ? 1.5 : 0.5), 0.25);
    if (hurts) EXPECT_NE(damageWith, damage);
  }
}

using enum StateAttribute;
// Runs the test above once for each state. A state added here needs stats numbered by the same
// scheme, and an exception in hurts if it costs no health.
INSTANTIATE_TEST_SUITE_P(All, Conditions,
                         testing::Values(STUN, SLOW, POISON_DOT, BLEEDING, FREEZE, ELECTRIC));

TEST_F(FieldStats, OnlyABlowKillsAndNothingWakesTheDead) {
  Give(HP_VALUE, 50'000);
  // 10 health is a tiny share of a maximum above 50,000. When the maximum shrinks, that share
  // would come to less than a whole point for an ordinary hero, yet a living hero must keep 1.
  Fighter().SetHp(10);
  Give(HP_VALUE, -50'000);
  EXPECT_EQ(Fighter().Hp(), 1);
  Fighter().SetHp(0);
  Give(HP_VALUE, 50'000);
  EXPECT_EQ(Fighter().Hp(), 0);
}

TEST_F(FieldStats, LevelsCountOnceInWhatHurtsOverTime) {
  // Without exp the hero is at his lowest level, where a level difference to the boss would show.
  // The 100 must come through unchanged.
  Leader().totalExp = 0;
  EXPECT_EQ(Fester(), 100);
}

TEST_F(FieldStats, AFullBagStillTakesMoreOfWhatItStacks) {
  practice::Bag& bag = Leader().bag;
  // Shrinking the bag to what it holds makes it full, so new items can only go onto existing
  // stacks. That is why the number of entries must stay the same while the quantities grow.
  bag.size = static_cast<std::uint16_t>(bag.Entries());
  EXPECT_GT(Find(), 0);
  EXPECT_TRUE(bag.IsFull());
  EXPECT_EQ(bag.Entries(), bag.size);
}

TEST_F(FieldStats, AKillIsSharedByThePartysHunters) {
  const auto helper = Stranger("Rook", {101, 100}), idler = Stranger("Crow", {101, 100});
  const auto passer = Stranger("Daw", {101, 100});
  for (const auto& member : {helper, idler})
    ASSERT_TRUE(practice::JoinParty(server.world, Client().player, member));
  const auto expOf = [](const auto& player) { return player->Leader().totalExp; };
  // The helper's exp serves as the starting value for the idler and the passer too, since Stranger
  // makes all three alike.
  const auto before = expOf(Client().player), atFirst = expOf(helper);
  const auto prey = AddDummy({102, 102});
  auto zone = Zone();
  // The leader comes last because his blow kills; the helper and the passer must have done their 1
  // damage while the prey still lives.
  for (const auto& hunter : {helper, passer, Client().player}) {
    practice::ApplyDamage(
        zone, prey->objectId,
        {.attackerId = hunter->location.objectId, .damage = hunter == Client().player ? 1e9f : 1});
  }
  // The exp is compared only after some frames, which give the world time to handle the death.
  Frame(5);
  EXPECT_GT(expOf(Client().player), before);
  EXPECT_GT(expOf(helper), atFirst);
  EXPECT_EQ(expOf(idler), atFirst) << "he has done nothing";
  EXPECT_EQ(expOf(passer), atFirst) << "he is in no party with the killer";
}

} // namespace
