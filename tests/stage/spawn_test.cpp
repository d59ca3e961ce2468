/*
 * Fetches a seal stone from the spawn manager and checks its health, that it is not counted among
 * the active monsters, and that releasing it makes it inactive.
 */
#include "kit/fight_game.h"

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

} // namespace
