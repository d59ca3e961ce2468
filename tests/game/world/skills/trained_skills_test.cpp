/*
 * Checks trained skills from both sides at once: the hero's figure with its pad, and the practice
 * server's own record of the same hero. A test enters the game, changes the leader's runes, books,
 * levels or stats directly on the server, and then casts as a player would. What the figure shows
 * afterwards must agree with what the server has worked out. Entering comes first, because Leader,
 * Hero and Zone have nothing to work on before it.
 */
#include "combat/heroes/pc_buttons.h"
#include "combat/skills/skill_info.h"
#include "engine/widgets/tap_target.h"
#include "hud/ui_buttons.h"
#include "kit/monster_game.h"
#include "player/account/cool_times.h"
#include "player/records_of.h"
#include "practice/field/hero_attacks.h"
#include "practice/player/hero_stats.h"
#include "practice/world/party/party.h"
#include "tables/rows/kinds/state_attribute.h"
#include "tables/rows/skill_tables.h"
#include "world/buffs/world_map_buff_state.h"
#include "world/skills/worldmap_pc_all_skill.h"

// The effects that the skill window describes must be true in a field.
namespace {

class TrainedSkills : public MonsterGame {
 protected:
  // Does nothing in place of the base's set-up, because each test enters with a hero class of its
  // own.
  void SetUp() override {}
  // A failed ASSERT leaves just this method, not the test that called it, so callers wrap it in
  // ASSERT_NO_FATAL_FAILURE. The same holds for Cast.
  void Enter(int heroClass) {
    ASSERT_NO_FATAL_FAILURE(EnterTownAsVeteran(heroClass));
    ASSERT_TRUE(InTime([] { return static_cast<bool>(TownGame::Hero()); }));
    ASSERT_TRUE(TravelTo(meadow, {100, 100}));
  }

  practice::Hero& Leader() { return Client().player->Leader(); }
  // Returns the leader's own record and not a copy, so the raised runes count for every later cast
  // in the test. The leader must know the skill, as the result of Find is used unchecked.
  CSPACKET_SKILLINFO& Raised(std::uint32_t id) {
    CSPACKET_SKILLINFO& skill = *Leader().skills.Find(id);
    for (auto& rune : skill.listRune) rune.nLv = 3;
    return skill;
  }
  // Builds the server's view of an attack without casting it, so that its numbers can be read for
  // many skills in a row. The skill needs a row for this hero.
  practice::HeroAttack AttackWith(practice::Zone& zone, std::uint32_t skill) {
    const auto hero = zone.HeroOf(Client());
    const auto* row = practice::HeroAttack::FindRow(*hero, static_cast<std::int32_t>(skill));
    return {zone, *hero, *row, hero->position, {0, 1}};
  }
  // Puts the skill into slot 0, the one whose cooldown the tests read through ButtonOfSlot(0). The
  // hero is turned to a fixed direction so that he faces the dummies, which stand 1.5 metres
  // further along z. Sending the packet does not start the skill yet, hence the wait for SKILL_A.
  void Cast(std::uint32_t skill) {
    const std::uint32_t buttons[] = {skill, 0, 0, 0, 0};
    Players().ChangePlayerSkill(HeroId(), buttons);
    Hero()->Object().SetRotation(noRotation);
    Hero()->pcState->allSkill->SendSkillPacket(static_cast<int>(skill));
    ASSERT_TRUE(InTime([] { return Hero()->GetState() == E_PC_State::SKILL_A; }));
  }
};

TEST_F(TrainedSkills, RunesGiveWhatTheyGiveInAStage) {
  ASSERT_NO_FATAL_FAILURE(Enter(0));
  auto zone = Zone();
  int compared = 0;
  for (const E_CHARACTER heroClass : {E_CHARACTER::LONG_SWARD, E_CHARACTER::BOW, E_CHARACTER::SORCERER}) {
    Client().player->leader = static_cast<std::uint32_t>(heroClass);
    // Only count the runes, not the equipment.
    constexpr auto coolTime = StatusOptionType::REDUCE_BASE_COOLTIME_RATE;
    // Cancels the present total with its negative: a total of 300 gets an entry of -300 and sums
    // to 0. The leader must be switched first, since each hero has his own stats.
    Leader().bookStats[static_cast<std::int32_t>(coolTime)] = -practice::HeroStats(Leader()).Total(coolTime);
    // Walks a copy of the IDs and levels, because Raised edits the listed records inside the loop.
    for (const auto& [id, level] :
         std::vector(Leader().skills.known) |
             std::views::transform([](auto& skill) { return std::pair(skill.skillID, skill.skillLevel); })) {
      const auto& runes = Raised(id).listRune;
      // A skill whose first rune has ID 0 has no runes to compare.
      if (runes[0].nID == 0) continue;
      SCOPED_TRACE(id);
      Skill_Info inStage;
      inStage.Initialize(static_cast<std::int32_t>(id), static_cast<int>(level));
      for (const auto& rune : runes) inStage.SetRuneOption(rune.nID, rune.nLv);
      const auto inField = AttackWith(zone, id);
      // The rune's share is a fraction: 0.15 would turn 10 seconds into 8.5.
      EXPECT_NEAR(inField.CoolTime(), inStage.coolTime * (1 - inStage.rune_coolTime_per), 0.01);
      EXPECT_NEAR(inField.Status().seconds, inStage.durationlifetime, 0.01);
      ++compared;
    }
  }
  // Without this count the test would also pass if the loop skipped every skill.
  EXPECT_EQ(compared, 15);
}

TEST_F(TrainedSkills, ARuneOfHasteShortensWhatThePadShows) {
  constexpr std::uint32_t whirl = 3106;
  ASSERT_NO_FATAL_FAILURE(Enter(0));
  const auto cooling = [] { return ThisHero().Of<CoolTimes>().All().at(ButtonOfSlot(0)).seconds; };
  ASSERT_NO_FATAL_FAILURE(Cast(whirl));
  const float usual = cooling();
  // The first cooldown must run out before the runes are raised and the skill is cast again.
  Wait(usual + 1);
  Raised(whirl);
  ASSERT_NO_FATAL_FAILURE(Cast(whirl));
  EXPECT_NEAR(cooling(), usual * 0.85f, 0.1f);
  // Waits just the shortened time, so a server that still counted the usual one would refuse the
  // next cast.
  Wait(cooling());
  ASSERT_NO_FATAL_FAILURE(Cast(whirl)); // the server accepts it
}

TEST_F(TrainedSkills, HitsShortenCooldownsOnThePadAndOnTheServer) {
  constexpr std::uint32_t whirl = 3106;
  // Enters step by step instead of through Enter, because the stat is to be in place before the
  // hero travels to the field.
  ASSERT_NO_FATAL_FAILURE(EnterTownAsVeteran(0));
  ASSERT_TRUE(InTime([] { return static_cast<bool>(TownGame::Hero()); }));
  Leader().bookStats[static_cast<std::int32_t>(StatusOptionType::REDUCE_ATTACK_COOLTIME_RATE)] = 5000;
  ASSERT_TRUE(TravelTo(meadow, {100, 100}));
  AddDummy({100, 101.5f});
  Wait(0.5);
  ASSERT_NO_FATAL_FAILURE(Cast(whirl));
  const CoolTimes& cooldowns = ThisHero().Of<CoolTimes>();
  // Keeps the moment when the cooldown ends. Waiting alone does not move it, so an earlier end
  // later on must come from the hits.
  const double end = cooldowns.All().at(ButtonOfSlot(0)).end;
  ASSERT_TRUE(InTime([] { return Hero()->GetState() == E_PC_State::IDLE; }));
  while (!cooldowns.IsReady(ButtonOfSlot(0))) {
    UI_Buttons::GetEventListener(E_BUTTONS::ATTACK)->click.Run();
    Wait(0.1);
  }
  EXPECT_LT(cooldowns.All().at(ButtonOfSlot(0)).end, end - 1);
  // The last attack must be over before the next cast.
  ASSERT_TRUE(InTime([] { return Hero()->GetState() == E_PC_State::IDLE; }));
  ASSERT_NO_FATAL_FAILURE(Cast(whirl)); // the server accepts it
}

TEST_F(TrainedSkills, ABookPoisonsWhomItsSkillStrikes) {
  constexpr std::uint32_t whirl = 3106;
  ASSERT_NO_FATAL_FAILURE(Enter(0));
  auto& book = Leader().bag.AddBook(1001001);
  book.nPercent = 10000;
  // The skill refers to its book by index, and must do so before the cast.
  Leader().skills.Find(whirl)->skillBookIdx = book.nSkillBookIdx;
  const auto dummy = AddDummy({100, 101.5f});
  Wait(0.5);
  ASSERT_NO_FATAL_FAILURE(Cast(whirl));
  // The server's dummy and the figure on the player's side share an object ID, so the poison is
  // looked for on the figure.
  const auto monster = Monsters().GetMonsterController(dummy->objectId);
  EXPECT_TRUE(InTime([&] { return monster->buffState->CheckBuff(StateAttribute::POISON_DOT); }));
}

TEST_F(TrainedSkills, RunesOfHealingHealAtOnceAndMoreEachSecond) {
  constexpr std::uint32_t heal = 3501;
  ASSERT_NO_FATAL_FAILURE(Enter(3));
  const auto healer = Zone().HeroOf(Client());
  constexpr std::int32_t regeneration = 2020;
  // Keeps the hero's own regeneration out of the sums, which are to hold just what the skill
  // heals.
  Leader().bookStats[regeneration] = -1000;
  // Starts both sides at 1 point and returns the points after 7.5 seconds. Both must end equal,
  // which shows that each healing reached the figure.
  const auto heals = [&] {
    healer->SetHp(1);
    Hero()->unitData->SetHP(1);
    Cast(heal);
    Wait(7.5);
    EXPECT_EQ(Hero()->unitData->hp, healer->Hp());
    return static_cast<int>(healer->Hp());
  };
  const int usual = heals();
  Raised(heal);
  Wait(2);
  // The runes add 150 at once and 30 in each of five steps, 300 in all. The starting point is in
  // both sums and cancels out.
  EXPECT_NEAR(heals(), usual + 150 + 5 * 30, 5);
}

TEST_F(TrainedSkills, ABlessingReachesTheParty) {
  constexpr std::uint32_t increasePower = 3504;
  constexpr std::uint16_t warCry = 21;
  ASSERT_NO_FATAL_FAILURE(Enter(3));
  // Both stand within two metres of the healer, so the party and not the distance decides who is
  // blessed.
  const auto friendOfHis = Stranger("Rook", {101, 100}), stranger = Stranger("Crow", {102, 100});
  ASSERT_TRUE(practice::JoinParty(server.world, Client().player, friendOfHis));
  Cast(increasePower);
  Wait(0.5);
  EXPECT_TRUE(practice::HasBuff(Zone(), friendOfHis->location.objectId, warCry));
  EXPECT_FALSE(practice::HasBuff(Zone(), stranger->location.objectId, warCry));
}

TEST_F(TrainedSkills, DemonBloodSaysHowLongAndHowStrongHeIsTransformed) {
  ASSERT_NO_FATAL_FAILURE(Enter(0));
  Leader().skills.Find(1015)->skillLevel = 5;
  // Read before the change, to prove both the gain of 0.2 and the exact return afterwards.
  const float pace = Hero()->unitData->attackSpeed;
  const auto transformed = [] { return Hero()->isDemonForm; };
  practice::FillGauges(Leader());
  Hero()->SendHeroTransform();
  ASSERT_TRUE(InTime(transformed));
  EXPECT_NEAR(Hero()->unitData->attackSpeed, pace + 0.2f, 0.01f);
  // Still transformed after 27 seconds and no longer after 29, so the end must fall between the
  // two.
  Wait(27);
  EXPECT_TRUE(transformed());
  Wait(2);
  EXPECT_FALSE(transformed());
  EXPECT_FLOAT_EQ(Hero()->unitData->attackSpeed, pace);
}

} // namespace
