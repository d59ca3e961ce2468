/*
 * Checks how the experience for a kill shrinks as the hero outgrows the monster, by asking the
 * practice server for the reward directly, without a fight.
 */
#include "kit/field_game.h"
#include "practice/field/monsters.h"
#include "practice/field/rewards.h"
#include "practice/player/hero.h"

namespace {

class HuntingPay : public FieldGame {
 public:
  // Returns the experience for a monster, if the hero has that level.
  std::uint64_t PayAt(int level, std::int32_t spawn) {
    practice::Hero& hero = Client().player->Leader();
    // Starting exactly at the threshold of the level makes the difference below the reward alone.
    hero.totalExp = practice::ExpOfLevel(level);
    practice::Zone zone = Zone();
    practice::Reward(zone, *zone.HeroOf(Client()), *practice::ZoneMonster::Make(spawn));
    return hero.totalExp - practice::ExpOfLevel(level);
  }
};

} // namespace

TEST_F(HuntingPay, FallsWithEachLevelThatAMonsterLiesFarBelowTheHero) {
  constexpr std::int32_t boar = 13; // of level 8
  const std::uint64_t whole = PayAt(8, boar);
  // Ten levels above the boar still pay in full, and fifteen pay half.
  EXPECT_EQ(PayAt(18, boar), whole);
  EXPECT_NEAR(static_cast<double>(PayAt(23, boar)), static_cast<double>(whole) / 2, 1);
  EXPECT_GT(PayAt(60, boar), 0u) << "it never ends";
}
