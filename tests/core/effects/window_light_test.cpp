/*
 * Opens two window lights over a small world and closes them in both orders. While either is open,
 * the world's sun and camera stay off, and the last one to close has to bring back the world's own
 * ambient light.
 */
#include "core/effects/window_light.h"

#include "engine/drawing/visual.h"
#include "kit/headless_game.h"

using WindowLights = HeadlessGame;

TEST_F(WindowLights, TheWorldGetsItsOwnBackAfterTwoWindowsWhicheverClosesFirst) {
  const Ref<SceneObject> world = Template(R"(<template>
    <daylight at="Sun" tag="World_Light" ambient="8090A0"/>
    <camera at="Eye" tag="MainCamera"/></template>)")
                                     ->Copy();
  const Color own = Daylight::instance->light.ambient;
  for (const bool lastGoesFirst : {true, false}) {
    // The optionals let the test end each light when it likes. The first takes the default colour,
    // the second its own.
    std::optional<WindowLight> bag(std::in_place), draw(std::in_place, FromRgb(17, 14, 12));
    EXPECT_EQ(Daylight::instance->light.ambient, FromRgb(17, 14, 12));
    (lastGoesFirst ? draw : bag).reset();
    EXPECT_FALSE(world->Find("Sun")->Active() || world->Find("Eye")->Active());
    // Only when the later window closes first does the light of the earlier one show again.
    if (lastGoesFirst) EXPECT_EQ(Daylight::instance->light.ambient, FromRgb(45, 45, 45));
    // One of the two is empty already, and resetting it again does nothing.
    bag.reset();
    draw.reset();
    EXPECT_EQ(Daylight::instance->light.ambient, own);
    EXPECT_TRUE(world->Find("Sun")->Active() && world->Find("Eye")->Active());
  }
}
