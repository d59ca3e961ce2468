/*
 * Dresses the heroes of an account for the advised level of a stage, lets auto play that stage,
 * and checks that it wins but is not too easy. SetUp enters the town and opens the story window;
 * only then does the test swap the heroes and start the stage.
 */
#include "kit/stage_game.h"
#include "player/items/game_item.h"
#include "practice/player/starting_kits.h"
#include "tables/rows/item_tables.h"
#include "tables/table_manager.h"

namespace {

// As a player of that level has him: a full set that gains a grade every 15 levels, and nothing refined.
practice::Hero OrdinaryHero(std::int32_t heroClass, int level) {
  practice::Hero hero = practice::NewHero(heroClass);
  hero.totalExp = practice::ExpOfLevel(level);
  hero.skills = practice::FirstSkills(hero);
  for (const auto* row : practice::equipmentTable->GetDatas()) {
    // Whole division gives grade 1 to levels 8 to 22 and grade 2 to levels 23 to 37. Below level 8
    // it gives 0. Job 0 fits each class.
    const bool fits = (row->job == 0 || row->job == heroClass) && row->grade == (level + 7) / 15;
    const bool isGear = GameItem::GetItemType_ProductType(row->reference_id) == ProductType::Equip &&
                        !GameItem::IsCostumeItemKind(ItemKind{row->item_type});
    if (fits && isGear && ItemVariety{row->item_variety} == ItemVariety::NORMAL)
      hero.bag.Wear(hero.bag.AddPiece(row->reference_id), 1);
  }
  return hero;
}

struct Attempt {
  int heroClass; // by its card
  std::int32_t stage;
};

class StoryBalance : public StageGame, public testing::WithParamInterface<Attempt> {
 protected:
  void SetUp() override {
    ASSERT_NO_FATAL_FAILURE(EnterTownAsVeteran(GetParam().heroClass));
    ASSERT_TRUE(InTime([] { return bool(Hero()); }));
    SupportManager::instance->OnClickStory();
    ASSERT_TRUE(Reaches("StageSelectTemp4"));
  }
};

TEST_P(StoryBalance, AtTheAdvisedLevelAutoWinsButNotUnhurt) {
  const std::int32_t stage = GetParam().stage;
  const int level = TableManager::instance->stageEventBaseData.GetStageEventData(stage).fn_mon_id;
  // The heroes are replaced before Start, so that the stage is entered with this gear.
  for (practice::Hero& hero : Guest().player->heroes) hero = OrdinaryHero(hero.heroClass, level);
  ASSERT_NO_FATAL_FAILURE(Start(stage));
  // The outcome of the wait is not checked, because the stage result below tells a win from a
  // death or a standstill.
  PlayUntil([] { return Is(InGameManager::InGameStatus::Finish) || Fighter().hp < 1; }, 120);
  EXPECT_EQ(Run().GetStageResult(), StageResult::Success);
  // At level 1 a win without a scratch is allowed.
  if (level > 1) EXPECT_LT(Fighter().hp, Fighter().maxHp);
}

// The sorcerer has the least health, and the swordsman takes the most blows.
INSTANTIATE_TEST_SUITE_P(Newcomers, StoryBalance, testing::Values(Attempt{0, 101}, Attempt{3, 101}));
INSTANTIATE_TEST_SUITE_P(Bosses, StoryBalance, testing::Values(Attempt{0, 103}, Attempt{0, 303}));

} // namespace
