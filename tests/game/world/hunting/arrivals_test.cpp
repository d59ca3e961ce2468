// The player sends the hero to a place on the map or to a boss, on foot, on a horse or by a ticket. A hero
// who comes from AUTO goes on with it there, because monsters would strike him if he only stood.
#include "core/settings/present_region.h"
#include "kit/monster_game.h"
#include "kit/orders.h"
#include "player/records_of.h"
#include "player/social/party.h"
#include "practice/world/debug_commands.h"
#include "practice/world/party/party.h"
#include "tables/known_ids.h"
#include "world/hunting/world_map_pc_auto_hunting.h"

namespace {

using namespace orders;
using namespace std::literals;

using Buttons = std::vector<std::string_view>;
using enum E_AutoHuntingMode;

constexpr std::int32_t meadow = FieldGame::meadow, shore = FieldGame::shore, hill = FieldGame::hill,
                       mist = 4002;
// Names and paths of the objects to touch. They are views of literals, which last as long as the
// program.
constexpr std::string_view map = "btn_WorldMap", monsters = "btn_Monster", others = "btn_Other",
                           first = "Grid/1", about = "Grid/1/btn_Info",
                           walk = "Panel_Info/Frame/Bottom/btn_Move",
                           ticket = "Panel_Info/Frame/Bottom/btn_Warp";
// These must stand above Case and the table: objects in one file are initialised from top to
// bottom, and the cases copy them. The first two differ in the last button alone.
const Buttons byMap{map, monsters, first, about, walk}, byTicket{map, monsters, first, about, ticket},
    toHerbs{map, others, "Grid/5", "Grid/5/btn_Move", "Body/btn_Move"};

// The defaults make up a whole case, so each entry names just what differs. Designated
// initialisers must follow the order of the fields, so a field that is moved breaks entries that
// name it.
struct Case {
  std::string_view name;
  Buttons order = byMap; // buttons to touch; a colon begins a developer's command
  std::int32_t region = meadow; // where the hero sets out
  vector2 place{100, 100};
  std::int32_t toRegion = meadow;
  vector2 goal{54, 62};
  E_AutoHuntingMode before = NORMAL; // when the player sends the hero; NONE: AUTO is off
  E_AutoHuntingMode after = NORMAL; // when the hero arrives
  bool isOnFoot = false;
  bool isChasing = false; // the hero walks to a monster when the player sends him
};

const Case cases[] = {
    {.name = "OnAHorse"},
    {.name = "OnFoot", .isOnFoot = true},
    {.name = "FromAChase", .isChasing = true},
    {.name = "WithAllSkills", .before = USE_SKILL, .after = USE_SKILL},
    {.name = "ToHerbs", .order = toHerbs, .goal = {40, 58}},
    {.name = "FromHerbsToHerbs", .order = toHerbs, .goal = {40, 58}, .before = GATHER, .after = GATHER},
    {.name = "FromHerbsToMonsters", .before = GATHER},
    {.name = "ToOreWithoutMonsters",
     .order = {map, others, "Grid/6", "Grid/6/btn_Move", "Body/btn_Move"},
     .goal = {70, 101},
     .after = NONE},
    {.name = "AfterAWindow", .order = {map, monsters, first, about, walk, menu, shop, ":close"}},
    {.name = "ToABossInSight",
     .order = {":random-boss", boss},
     .region = hill,
     .place = {100, 54},
     .toRegion = hill,
     .goal = {100, 72}},
    {.name = "ToABossByTicket", .order = {":random-boss", boss, pay}, .toRegion = hill, .goal = {100, 64}},
    {.name = "ToABossByTicketOnTheWay",
     .order = {map, monsters, first, about, walk, ":random-boss", boss, pay},
     .toRegion = hill,
     .goal = {100, 64}},
    {.name = "AfterATicketIsRefused",
     .order = {map, monsters, first, about, walk, ":random-boss", boss, ":close"}},
    {.name = "InTheMineAfterAWindow",
     .order = {map, monsters, first, about, walk, menu, shop, ":close"},
     .region = mineRegion,
     .toRegion = mineRegion,
     .goal = {52, 50},
     .before = GATHER,
     .after = GATHER},
    {.name = "InACastle", .region = mist, .place = {95, 100}, .toRegion = mist, .goal = {52, 50}},
    {.name = "ThroughAGate",
     .order = {map, "Info/SubWorldName", "Region_1/3", monsters, first, about, walk},
     .place = {100, 170},
     .toRegion = shore,
     .goal = {50, 50}},
    {.name = "ByTicket", .order = byTicket},
    {.name = "ByTicketInACastle",
     .order = byTicket,
     .region = mist,
     .place = {95, 100},
     .toRegion = mist,
     .goal = {52, 50}},
    {.name = "ByTicketOnTheWay",
     .order = {map, monsters, first, about, walk, map, monsters, first, about, ticket}},
    {.name = "ByHand", .before = NONE, .after = NONE},
    {.name = "ByHandWithATicket", .order = byTicket, .before = NONE, .after = NONE},
};

// Without this, a failed test would print the bytes of the case instead of its name.
std::ostream& operator<<(std::ostream& out, const Case& one) {
  return out << one.name;
}

class Arrivals : public MonsterGame, public testing::WithParamInterface<Case> {
 protected:
  static constexpr double frame = 0.05; // seconds; longer ones save work

  // Tells whether the touch worked. ":random-boss" loses its colon and runs as the command
  // "random-boss", while ":close" is dealt with here and can't fail.
  bool Do(std::string_view touch) {
    if (!touch.starts_with(":")) return TapInTime(touch);
    if (touch != ":close") return practice::RunDebugCommand(server.world, touch.substr(1));
    CloseAll();
    return true;
  }
  void RemoveMonsters() {
    for (const auto& monster : Zone().All<practice::ZoneMonster>()) Zone().Remove(monster->objectId);
  }
};

TEST_P(Arrivals, NobodyWhoComesFromAutoStandsAmongMonsters) {
  const Case& given = GetParam();
  ASSERT_TRUE(TravelTo(given.region, given.place));
  // This has to follow the journey, because it empties the zone where the hero is now. What a case
  // needs to chase is added later.
  RemoveMonsters();
  if (given.isOnFoot) Hero()->vehicleID = 0;
  GameOption::instance->isAutoQuestProcess = false;
  // The mode is read back after each tap instead of counting taps, since the round isn't the same
  // everywhere: GATHER takes three taps in a field, but one in the mine. With NONE nothing is
  // tapped.
  for (auto mode = NONE; mode != given.before; mode = Hero()->hunting->huntingMode)
    ASSERT_TRUE(TapInTime(autoButton));
  for (const std::string_view& button : given.order) {
    // Addresses are compared, not texts, because a button can occur twice in an order. The loop
    // variable must therefore stay a reference; a copy would have another address.
    if (given.isChasing && &button == &given.order.back()) {
      // The monster stands 9 to the side, for instance at {109, 100}. The last button waits until
      // the hero is really on his way to it.
      AddDummy({given.place.x + 9, given.place.z});
      ASSERT_TRUE(InTime([] { return Hero()->IsNavigation(); }));
    }
    ASSERT_TRUE(Do(button)) << button;
  }
  // Hero() is asked first, as there may be none while the region changes. He must also have
  // stopped, so that passing by the goal doesn't count.
  const auto arrives = [&] {
    return Hero() && PresentRegion() == given.toRegion && !Hero()->IsNavigation() &&
           glm::distance(Hero()->Object().Position(), Vec3(given.goal.x, 0, given.goal.z)) < 3;
  };
  ASSERT_TRUE(Within(200, arrives, frame));
  // AUTO may need a moment to go on, so it gets 3 seconds. Where NONE is expected, the whole time
  // passes before the answer is no.
  const bool goesOn = Within(3, [] { return Hero()->IsAutoMode(); }, frame);
  EXPECT_EQ(goesOn ? Hero()->hunting->huntingMode : NONE, given.after);
  EXPECT_EQ(Hero()->IsOnPlayersAuto(), goesOn);
}

// The names become parts of the test names, so they must differ from each other and hold no spaces
// or dashes.
INSTANTIATE_TEST_SUITE_P(All, Arrivals, testing::ValuesIn(cases),
                         [](const auto& one) { return std::string(one.param.name); });

using ToAPartyMember = MonsterGame;

TEST_F(ToAPartyMember, InTheSameFieldHeAlsoTakesAutoAlong) {
  constexpr vector2 there{70, 101}; // far from the monsters that the map shows
  ASSERT_TRUE(TravelTo(meadow, {140, 100})); // out of sight, so he needs a ticket
  const auto member = Stranger("Mira", there);
  practice::JoinParty(server.world, Client().player, member);
  // The ways to a member need the party on the client, which learns of it some time after the
  // practice server does.
  ASSERT_TRUE(InTime([] { return ThisHero().Of<Party>().Count() == 1; }));
  AddDummy({there.x + 3, there.z});
  for (const std::string_view button : {autoButton, "btn_party"sv, "Party_0/Object"sv, "Party_0/Move"sv, pay})
    ASSERT_TRUE(TapInTime(button)) << button;
  // First the warp must begin, then end. Waiting just for the end would succeed at once, before
  // the warp has started.
  ASSERT_TRUE(InTime([&] { return Hero()->isWarp; }));
  ASSERT_TRUE(InTime([] { return !Hero()->isWarp; }));
  EXPECT_TRUE(InTime([] { return Hero()->IsAutoMode(); }));
}

using LateTicket = MonsterGame;

TEST_F(LateTicket, DoesntSwitchAutoOnAgain) {
  for (const std::string_view button : {autoButton, map, monsters, first, about})
    ASSERT_TRUE(TapInTime(button)) << button;
  // The command has to come before the ticket is touched, and the three taps below fall between
  // that touch and the arrival.
  ASSERT_TRUE(practice::RunDebugCommand(server.world, "late"));
  ASSERT_TRUE(TapInTime(ticket));
  CloseAll();
  for (int taps = 0; taps < 3; ++taps) ASSERT_TRUE(TapInTime(autoButton)); // two other modes, then off
  ASSERT_TRUE(Arrives());
  // Watches the full five seconds, so AUTO that comes back with some delay is noticed too.
  EXPECT_FALSE(Within(5, [] { return Hero()->IsAuto(); }));
}

} // namespace
