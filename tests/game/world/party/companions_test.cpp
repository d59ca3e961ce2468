/*
 * Checks that a bot in the hero's party fights, can be hurt, follows to another region and returns
 * home when the party ends. SetUp() builds the party on the practice server; the tests then read
 * the companion's health and place there, not on the client's screen.
 */
#include "practice/world/bots/companions.h"

#include "kit/monster_game.h"
#include "practice/world/party/party.h"

namespace {

// A bot has joined the veteran in the meadow.
class Companions : public MonsterGame {
 public:
  void SetUp() override {
    ASSERT_NO_FATAL_FAILURE(MonsterGame::SetUp());
    companion = Stranger("Ida", {101, 100}, practice::GrownHero);
    // Without a client of her own she is left to the server to move. Her home is set before she
    // joins, while she still stands in the meadow, and that is where leaving the party must send
    // her.
    companion->hasClient = false;
    practice::SetHome(server.world, *companion);
    ASSERT_TRUE(practice::JoinParty(server.world, Client().player, companion));
  }

  std::uint32_t Hp() const { return practice::ZoneHero(companion).Hp(); }

  std::shared_ptr<practice::Player> companion;
};

} // namespace

TEST_F(Companions, FightsBesideTheHeroAndGetsHurt) {
  const auto monster = CallUp(drake, {106, 100});
  monster->Provoke(Client().player->location.objectId);
  const auto health = monster->hp;
  EXPECT_TRUE(InTime([&] { return monster->hp < health; }));
  // Restored so that the monster survives long enough to hurt the companion, on whom it is now
  // set.
  monster->hp = monster->maxHp;
  monster->Provoke(companion->location.objectId);
  const std::uint32_t before = Hp();
  EXPECT_TRUE(InTime([&] { return Hp() < before; }));
}

TEST_F(Companions, FollowsThroughTheGateAndGoesHomeAtTheEnd) {
  ASSERT_TRUE(TravelTo(shore, {100, 100}));
  EXPECT_TRUE(InTime([&] { return server.world.PlaceOf(*companion) == Client().place; }));
  Wait(1);
  EXPECT_LT(practice::Distance(companion->location.position, Client().player->location.position), 5);
  practice::LeaveParty(server.world, Client().player, ePARTYLEAVE_TYPE::LEAVE);
  EXPECT_EQ(server.world.PlaceOf(*companion)->region, meadow);
}
