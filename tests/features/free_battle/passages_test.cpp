/*
 * Checks passages that react to where the hero stands, and the skipping of a level-up. Doors and
 * entrances are built from small templates, the hero is set down at chosen places, and after a
 * short wait for the collisions the wall or the board is looked at.
 */
#include "core/events/common_event.h"
#include "engine/physics/collider.h"
#include "features/raid/ui_dungeon_sign_board.h"
#include "gear/hero/direct_skip.h"
#include "kit/event_recorder.h"
#include "kit/field_game.h"
#include "kit/hero_game.h"
#include "world/windows/ui_world_map.h"

namespace {

using Passages = HeroGame;
using FieldPassages = FieldGame;

constexpr std::string_view fakeDoor = R"(<template name="Door" layer="Gadget"> <boxCollider size="3 3 3"/>
    <FakeDoor WallCollider="Wall"/> <boxCollider at="Wall" z="1"/> </template>)";

TEST_F(Passages, AFakeDoorOpensForAHeroOfAStageAndClosesBehindHim) {
  SceneObject& hero = Hero(E_CHARACTER::LONG_SWARD).Object();
  const auto door = Template(fakeDoor)->Copy(forward * 5.0f);
  // The door stands at 5, so the hero is 5, 1 and 4 away from it: only the middle position is near
  // enough to open it.
  for (const auto [distance, isShut] : {std::pair{0.0f, true}, {4.0f, false}, {9.0f, true}}) {
    hero.SetPosition(forward * distance);
    Wait(0.1);
    EXPECT_EQ(door->Find("Wall")->Shown(), isShut) << distance;
  }
}

TEST_F(FieldPassages, AFakeDoorOpensOnlyFromTheSafeZone) {
  const auto door = Template(fakeDoor)->Copy({110, 0, 100}); // at the edge of the meadow's safe zone
  // 109 and 111 are equally far from the door at 110, but he reaches 111 from outside the safe
  // zone. The order of the positions therefore matters.
  for (const auto [x, isShut] : {std::pair{109.0f, false}, {115.0f, true}, {111.0f, true}}) {
    Hero()->Object().SetPosition({x, 0, 99});
    Wait(0.1);
    EXPECT_EQ(door->Find("Wall")->Shown(), isShut) << x;
  }
}

TEST_F(FieldPassages, WalkingAwayFromADungeonClosesItsBoard) {
  Template(R"(<template name="Entrance" layer="Gadget"> <boxCollider trigger="1" size="3 3 3"/>
      <DungeonTrigger/> </template>)")
      ->Copy({100, 0, 100});
  UI_WorldMap::instance->DungeonDialog(107);
  Wait(0.1);
  EXPECT_TRUE(UI_WorldMap::instance->GetDungeonSignBoard());
  // The trigger is 3 wide around x 100 and ends at 101.5, so 105 is well outside.
  Hero()->Object().SetPosition({105, 0, 100});
  Wait(0.1);
  EXPECT_FALSE(UI_WorldMap::instance->GetDungeonSignBoard());
}

TEST_F(Passages, ATapSkipsALevelUpOnceAndNotInItsFirstSecond) {
  EventRecorder events;
  events.Listen(eEventMainKey::EMK_COMMON_UI, CommonEvent::ClosePopup_LevelUp_Simple, "closed");
  DirectSkip& skip = NewObject("Skip").Add<DirectSkip>();
  skip.StartSkip(DirectSkip::SKIPTYPE::LEVELUP);
  // The clicks come after about 0.6, 1.2 and 1.8 seconds. The first is too early, the second
  // closes the popup, and the third must not close it again.
  for (const std::size_t closings : {0u, 1u, 0u}) {
    Wait(0.6);
    skip.SkipClick();
    Frame(2);
    EXPECT_EQ(events.Taken().size(), closings);
  }
}

} // namespace
