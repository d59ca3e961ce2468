/*
 * Checks that training reaches the hero who fights, both in a field and in a stage. In the field,
 * requests go straight to the server while the hero is already there, and the change must show at
 * once. For a stage, the skills are changed first and `Start` comes afterwards, because the
 * fighter's skill data is examined as the stage begins with it.
 */
#include "combat/skills/skill_info.h"
#include "gear/skills/ui_skill_management.h"
#include "kit/field_game.h"
#include "kit/stage_game.h"
#include "player/account/skill_record.h"
#include "player/stats/status_data.h"
#include "practice/field/hero_attacks.h"
#include "protocol/hero/skills.h"
#include "tables/rows/skill_tables.h"
#include "world/skills/world_map_unit_data.h"

using enum WorldMap_CM_Protocol;

// A skill that was trained, or put on a button, is the one that the hero uses.
namespace {

constexpr std::uint32_t hundredCuts = 3106, awakened = 3107, oneSword = 3109;

using TrainedInAField = FieldGame;
using TrainedForAStage = StageGame;

// Sends the request without the skill window, so the caller has to let some frames pass before it
// looks at the result.
void Train(std::uint32_t skill) {
  Request_Skill_LevelUp request(CM_SKILL_LEVELUP);
  request.skill_id = skill;
  SendRequest(request);
}

} // namespace

TEST_F(TrainedInAField, ATrainedSkillStrikesHarderAndAwakensOnItsButton) {
  const auto server = Zone().HeroOf(Client());
  const auto bonus = [&](std::uint32_t skill) {
    return practice::HeroAttack::RowOf(*server, static_cast<std::int32_t>(skill)).adddmg_per;
  };
  int before = bonus(hundredCuts);
  for (int level = 2; level <= 5; ++level) {
    Train(hundredCuts);
    Frame(3);
    // `std::exchange` hands over the bonus of the previous level and stores the new one for the
    // next round.
    EXPECT_GT(bonus(hundredCuts), std::exchange(before, bonus(hundredCuts)));
  }
  // The skill is at level 5 now, so this request turns it into the awakened one, which must be
  // stronger than level 5 was.
  Train(hundredCuts);
  Frame(3);
  EXPECT_GT(bonus(awakened), before);
  EXPECT_EQ(Hero()->unitData->skill_ID[0], static_cast<std::int32_t>(awakened));

  Request_Skill_Change change(CM_SKILL_CHANGE);
  change.m_nSelectSkill = {oneSword, awakened, 0, 0, 0};
  SendRequest(change);
  Frame(3);
  EXPECT_EQ(Hero()->unitData->skill_ID[0], static_cast<std::int32_t>(oneSword));
}

// The skill window can also be opened from the story's map.
TEST_F(TrainedForAStage, AStageBeginsWithWhatWasTrained) {
  UI_SkillManagement& window = *UI_SkillManagement::instance;
  window.OpenSkillManagement(SKILLTAB::Active);
  // Four calls lead from level 1 to 5, and the fifth awakens the skill at level 6. The pause lets
  // an answer come before the next call.
  for (int i = 0; i < 5; ++i) {
    window.UpgradeSkillLevel();
    Wait(0.6);
  }
  EXPECT_EQ(window.selectSkill->ID, static_cast<std::int32_t>(awakened));
  window.BackButtonClick();
  ASSERT_NO_FATAL_FAILURE(Start(101));
  EXPECT_EQ(Fighter().skill_ID[0], static_cast<std::int32_t>(awakened));
  const auto* row = SkillLevelRow(awakened, 6);
  // The fighter holds the bonus of a single hit, so the table's value is divided by the number of
  // hits.
  EXPECT_EQ(Fighter().dic_skillInfo.at(awakened).adddmg_per, row->adddmg_per / row->totalHitCount);
}

TEST_F(TrainedForAStage, ItsRunesAndBooksComeAlongForThePartnerToo) {
  constexpr std::uint32_t bloodlust = 3118;
  // The runes must be set before `Start`, since the fighter's values are checked right after it.
  for (const std::uint32_t id : {oneSword, bloodlust}) {
    for (auto& rune : Leader().skills.Find(id)->listRune) rune.nLv = 3;
  }
  ASSERT_NO_FATAL_FAILURE(Start(101));
  const auto& skills = Fighter().dic_skillInfo;
  EXPECT_FLOAT_EQ(skills.at(oneSword).rune_coolTime_per, 0.15f);
  // At level 3 the rune makes the 8 seconds last 30% longer, which is 10.4.
  EXPECT_FLOAT_EQ(skills.at(bloodlust).durationlifetime, 8 * 1.3f);
  EXPECT_NE(skills.at(hundredCuts).duration_skillbook, 0);
  constexpr std::int32_t arrowRain = 3401;
  const auto& ofPartner = CharacterManager::instance->GetSwapCharacter()->Get<UnitData>()->dic_skillInfo;
  EXPECT_NE(ofPartner.at(arrowRain).duration_skillbook, 0);
  StatusData& stats = *Fighter().statusData;
  // Both values are taken before the button is pressed, so that the checks measure only what the
  // skill adds: 30 to the damage and 0.15 to the chance.
  const float damage = stats.GetAddSkillDamage(), chance = stats.GetCriticalChance();
  CharacterManager::instance->SetMainCharacterControll(false);
  OfStageHero<PlayerUnitController2>()->BtnEventSkill(1);
  ASSERT_TRUE(PlayUntil([&] { return stats.GetAddSkillDamage() > damage; }));
  EXPECT_FLOAT_EQ(stats.GetAddSkillDamage(), damage + 30);
  EXPECT_NEAR(stats.GetCriticalChance(), chance + 0.15f, 0.001f);
}
