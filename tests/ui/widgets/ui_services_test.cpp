/*
 * Resizes the screen at a fixed height of 720 and checks how each resolution type scales its
 * object.
 */
#include <gmock/gmock.h>

#include "engine/drawing/camera.h"
#include "engine/widgets/widget.h"
#include "kit/headless_game.h"

using UiServices = HeadlessGame;

TEST_F(UiServices, ObjectsFollowTheShapeOfTheScreen) {
  const auto top = Interface(R"(
    <UI_Resolution at="None"/>
    <UI_Resolution at="Width" resolution_type="Width"/>
    <UI_Resolution at="Height" resolution_type="Height"/>
    <UI_Resolution at="Entire" resolution_type="Entire"/>)");
  const struct {
    int width;
    const char* type;
    // The factors match the width divided by 1280: 960 gives 0.75 and 1440 gives 1.125. The type
    // decides on which axes, if any, the object makes up for the change.
    Vec2 scale;
  } cases[] = {{960, "None", {0.75, 0.75}}, {960, "Width", {1, 0.75}},    {960, "Entire", {1, 1}},
               {1440, "None", {1, 1}},      {1440, "Height", {1, 1.125}}, {1440, "Entire", {1.125, 1.125}}};
  for (const auto& [width, type, scale] : cases) {
    SetScreenSize({width, 720});
    Frame();
    EXPECT_LT(glm::distance(Vec2(top->Find(type)->LocalScale()), scale), 1e-4) << type << width;
  }
}
