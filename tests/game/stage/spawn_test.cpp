/*
 * Checks how SpawnManager hands out a seal stone, and how a SpawnAreaManager picks places
 * depending on where the hero stands. The waits after each move give the areas time to notice him.
 */
#include "kit/fight_game.h"
#include "stage/run/spawn_markers.h"

namespace {

using Spawns = FightGame;

constexpr std::int32_t slimeRow = 1, slime = 20110001;

TEST_F(Spawns, ASealStoneTakesItsRowAndIsNoActiveMonster) {
  SpawnManager& spawns = *SpawnManager::instance;
  const auto stone = spawns.FetchSealStone(slime, forward, noRotation, slimeRow);
  ASSERT_TRUE(stone);
  EXPECT_EQ(stone->Get<UnitData>()->hp, 110);
  EXPECT_TRUE(spawns.GetActivateMonster().empty());
  spawns.ReleaseSealStone(slime, *stone);
  EXPECT_FALSE(stone->Active());
}

TEST_F(Spawns, TheAreaInWhichTheHeroStandsHandsOutItsPlacesInTurn) {
  const auto areas = Template(R"(<template name="Areas" x="10">
    <SpawnAreaManager/> <SpawnPosition/>
    <SpawnPositionGroup at="Places"/> <object at="Places/A"/> <object at="Places/A/B"/>
    <object at="Places/Hidden" active="0"/> <object at="Places/C"/>
    <boxCollider at="Area" size="4 4 4" trigger="1"/> <SpawnArea at="Area" positionGroup="Places"/> </template>)")
                         ->Copy();
  auto& manager = *areas->Get<SpawnAreaManager>();
  Wait(0.1);
  EXPECT_FALSE(manager.GetPosition());

  hero->Object().SetPosition(areas->Position());
  Wait(0.1);
  // The inactive place is left out, which leaves A, B and C. The turn begins with the second of
  // them, so A comes last, and after the full round B is next again.
  for (const auto* name : {"B", "C", "A"}) EXPECT_EQ(manager.GetPosition()->name, name);
  EXPECT_EQ(areas->Get<SpawnPosition>()->GetPositions().at(0)->name, "B");

  hero->Object().SetPosition(Vec3(0));
  Wait(0.1);
  EXPECT_FALSE(manager.GetPosition());
}

} // namespace
