// The player sends the hero to a place on the map, on foot, on a horse or by a ticket. A hero who comes from
// AUTO hunts there, because monsters would strike him if he only stood.
#include "core/settings/present_region.h"
#include "kit/monster_game.h"
#include "kit/orders.h"
#include "practice/world/debug_commands.h"

namespace {

using namespace orders;

struct Case {
  std::string_view name;
  std::int32_t region; // where the hero sets out
  vector2 place;
  std::vector<std::string_view> order; // buttons
  std::int32_t toRegion;
  vector2 goal;
  bool isOnAuto = true; // when he is sent
  bool hunts = true; // when he arrives
  bool isOnFoot = false;
  bool isChasing = false; // he walks to a monster when he is sent
};

constexpr std::int32_t meadow = FieldGame::meadow, shore = FieldGame::shore, mist = 4002;
constexpr std::string_view map = "btn_WorldMap", monsters = "btn_Monster", others = "btn_Other",
                           first = "Grid/1", about = "Grid/1/btn_Info",
                           walk = "Panel_Info/Frame/Bottom/btn_Move",
                           ticket = "Panel_Info/Frame/Bottom/btn_Warp";
const Case cases[] = {
    {"OnAHorse", meadow, {100, 100}, {map, monsters, first, about, walk}, meadow, {54, 62}},
    {.name = "OnFoot",
     .region = meadow,
     .place = {100, 100},
     .order = {map, monsters, first, about, walk},
     .toRegion = meadow,
     .goal = {54, 62},
     .isOnFoot = true},
    {.name = "FromAChase",
     .region = meadow,
     .place = {100, 100},
     .order = {map, monsters, first, about, walk},
     .toRegion = meadow,
     .goal = {54, 62},
     .isChasing = true},
    {"ToHerbs",
     meadow,
     {100, 100},
     {map, others, "Grid/5", "Grid/5/btn_Move", "Body/btn_Move"},
     meadow,
     {40, 58}},
    {"InACastle", mist, {95, 100}, {map, monsters, first, about, walk}, mist, {52, 50}},
    {"ThroughAGate",
     meadow,
     {100, 170},
     {map, "Info/SubWorldName", "Region_1/3", monsters, first, about, walk},
     shore,
     {50, 50}},
    {"ByTicket", meadow, {100, 100}, {map, monsters, first, about, ticket}, meadow, {54, 62}},
    {"ByTicketInACastle", mist, {95, 100}, {map, monsters, first, about, ticket}, mist, {52, 50}},
    {"ByTicketOnTheWay",
     meadow,
     {100, 100},
     {map, monsters, first, about, walk, map, monsters, first, about, ticket},
     meadow,
     {54, 62}},
    {"ByHand", meadow, {100, 100}, {map, monsters, first, about, walk}, meadow, {54, 62}, false, false},
    {"ByHandWithATicket",
     meadow,
     {100, 100},
     {map, monsters, first, about, ticket},
     meadow,
     {54, 62},
     false,
     false},
};

std::ostream& operator<<(std::ostream& out, const Case& one) {
  return out << one.name;
}

class Arrivals : public MonsterGame, public testing::WithParamInterface<Case> {
 protected:
  static constexpr double frame = 0.05; // seconds; longer ones save work

  void RemoveMonsters() {
    for (const auto& monster : Zone().All<practice::ZoneMonster>()) Zone().Remove(monster->objectId);
  }
};

TEST_P(Arrivals, NobodyWhoComesFromAutoStandsAmongMonsters) {
  const Case& given = GetParam();
  ASSERT_TRUE(TravelTo(given.region, given.place));
  RemoveMonsters();
  if (given.isOnFoot) Hero()->vehicleID = 0;
  if (given.isOnAuto) ASSERT_TRUE(TapInTime(autoButton));
  for (const std::string_view& button : given.order) {
    if (given.isChasing && &button == &given.order.back()) {
      AddDummy({given.place.x + 9, given.place.z});
      ASSERT_TRUE(InTime([] { return Hero()->IsNavigation(); }));
    }
    ASSERT_TRUE(TapInTime(button)) << button;
  }
  const auto arrives = [&] {
    return Hero() && PresentRegion() == given.toRegion && !Hero()->IsNavigation() &&
           glm::distance(Hero()->Object().Position(), Vec3(given.goal.x, 0, given.goal.z)) < 3;
  };
  ASSERT_TRUE(Within(200, arrives, frame));
  EXPECT_EQ(Within(3, [] { return Hero()->IsAutoMode(); }, frame), given.hunts);
}

INSTANTIATE_TEST_SUITE_P(All, Arrivals, testing::ValuesIn(cases),
                         [](const auto& one) { return std::string(one.param.name); });

using LateTicket = MonsterGame;

TEST_F(LateTicket, DoesntSwitchAutoOnAgain) {
  for (const std::string_view button : {autoButton, map, monsters, first, about})
    ASSERT_TRUE(TapInTime(button)) << button;
  ASSERT_TRUE(practice::RunDebugCommand(server.world, "late"));
  ASSERT_TRUE(TapInTime(ticket));
  CloseAll();
  for (int taps = 0; taps < 3; ++taps) ASSERT_TRUE(TapInTime(autoButton)); // two other modes, then off
  ASSERT_TRUE(Arrives());
  EXPECT_FALSE(Within(5, [] { return Hero()->IsAuto(); }));
}

} // namespace
