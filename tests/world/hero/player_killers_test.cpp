/*
 * Checks what killing other players costs the hero in the practice server's field. Blows are dealt
 * directly in the server's zone, and a few frames then carry the result to the hero whom the
 * client shows. Penalties build up from murder to murder, so the usual damage is measured before
 * the first one.
 */
#include "../monsters/monster_game.h"
#include "kit/window_game.h"

#include "practice/field/hero_attacks.h"

namespace {

class PlayerKillers : public MonsterGame {
 protected:
  void Slay(std::uint32_t victim, std::uint32_t killer) {
    auto zone = Zone();
    // The damage is far beyond any health here and ignores defence, so one blow is enough.
    practice::Hurt(zone, victim, {.attackerId = killer, .damage = 1e8f, .ignoresDefence = true});
    Frame(5);
  }
  int DamageOn(std::uint32_t target) {
    auto zone = Zone();
    return practice::Hurt(zone, target, {.attackerId = HeroId(), .damage = 10'000})->damage;
  }
};

TEST_F(PlayerKillers, AMurdererStrikesWeakerForAWhile) {
  const auto dummy = AddDummy({103, 100});
  const int usual = DamageOn(dummy->objectId);
  Slay(Stranger("Rook", {110, 100})->placing.objectId, HeroId());
  EXPECT_NEAR(Hero()->pkTime, 300, 2);
  EXPECT_EQ(Hero()->pkPoint, 50);
  EXPECT_NEAR(DamageOn(dummy->objectId), usual * 0.95, 1);

  Slay(Stranger("Crow", {110, 100})->placing.objectId, HeroId());
  Slay(Stranger("Daw", {110, 100})->placing.objectId, HeroId());
  // Each murder takes 5% of the usual damage: 0.95 after one, 0.85 after three.
  EXPECT_NEAR(DamageOn(dummy->objectId), usual * 0.85, 1);
  const int before = Hero()->pkTime;
  Wait(12);
  EXPECT_NEAR(Hero()->pkTime, before - 12, 10);

  Tap("spt_PKModeIcon");
  Wait(1);
  EXPECT_EQ(TextAt("MyPkPenalty/lbl_PveAttack"), "Attack on monsters -15%");

  Zone().Live(1000);
  Frame(5);
  EXPECT_EQ(Hero()->pkPoint, 0) << "all is forgiven";
}

TEST_F(PlayerKillers, AMurdererWhoFallsLosesAPieceThatHeCanHaveBack) {
  practice::Bag& bag = Guest().player->Leader().bag;
  const auto spare = [&] {
    return std::ranges::count_if(bag.pieces,
                                 [](const auto& entry) { return practice::Bag::IsSpare(entry.second); });
  };
  const auto owned = spare();
  ASSERT_GT(owned, 0);
  const auto rook = Stranger("Rook", {110, 100}), avenger = Stranger("Crow", {111, 100});
  // He falls once before he has killed anyone, as a comparison. He must rise again before he can
  // murder Rook.
  Slay(HeroId(), avenger->placing.objectId);
  EXPECT_EQ(spare(), owned) << "an innocent loses none";
  practice::Zone zone = Zone();
  practice::Rise(zone, HeroId());
  Frame(5);
  Slay(rook->placing.objectId, HeroId());
  Slay(HeroId(), avenger->placing.objectId);
  EXPECT_EQ(spare(), owned - 1);
}

} // namespace
