/*
 * Simulates fingers on a figure seen by a camera, to check when drags turn the figure and how
 * pinches and vertical drags move the camera. Each touch is posted as an input event and followed
 * by a frame, so the order and the number of frames decide how a gesture is understood.
 */
#include "engine/drawing/camera.h"
#include "engine/physics/collider.h"
#include "kit/headless_game.h"
#include "ui/widgets/ui_character_rotate.h"

namespace {

// A figure that a camera shows, and that fingers can turn.
class CharacterRotate : public HeadlessGame {
 public:
  CharacterRotate() {
    eye->Object().SetLocalPosition({0, 0, -5});
    figure->Add<SphereCollider>().radius = 1;
    Frame(2);
  }
  // Places are fractions of the screen, so 0.5, 0.5 is its centre at any size.
  static void Finger(TouchPhase phase, Vec2 place, int number = 0) {
    PostInput(TouchEvent{number, phase, place * Vec2(ScreenSize())});
    Frame();
  }
  static void Drag(Vec2 from, Vec2 to) {
    Finger(TouchPhase::Began, from);
    // The finger rests for 15 frames before it moves; without this hold the drag does not turn the
    // figure.
    Frame(15);
    Finger(TouchPhase::Moved, to);
    Frame(2);
    Finger(TouchPhase::Ended, to);
  }

  Ref<Camera> eye = NewObject("eye").Add<Camera>();
  Ref<SceneObject> figure = NewObject("figure");
  // Must stay declared after the figure, since members are initialised in order and this one is
  // added to it.
  UI_CharacterRotate& turning = figure->Add<UI_CharacterRotate>();
};

} // namespace

TEST_F(CharacterRotate, OnlyALongDragThatBeginsOnTheFigureTurnsIt) {
  const auto turned = [this] { return glm::angle(figure->Rotation()) > 0.1f; };
  Drag({0.5f, 0.5f}, {0.6f, 0.5f});
  EXPECT_FALSE(turned()); // turning is switched off
  turning.ActiveRotate();
  Drag({0.05f, 0.05f}, {0.2f, 0.05f});
  EXPECT_FALSE(turned());
  // The same path as the drag that works below, but without the hold.
  Finger(TouchPhase::Began, {0.5f, 0.5f});
  Finger(TouchPhase::Moved, {0.6f, 0.5f});
  Finger(TouchPhase::Ended, {0.6f, 0.5f});
  EXPECT_FALSE(turned());
  Drag({0.5f, 0.5f}, {0.6f, 0.5f});
  // Radians: a drag over a tenth of the screen's width turns the figure by about 96 degrees.
  EXPECT_NEAR(glm::angle(figure->Rotation()), 1.68f, 0.01f);
  const Quat before = figure->Rotation();
  Frame(10);
  EXPECT_EQ(figure->Rotation(), before);
}

TEST_F(CharacterRotate, TwoFingersBringTheCameraNearerWhereItMayMoveUpAndDown) {
  turning.CharacterZoomInit(eye);
  const auto place = [this] { return eye->Object().LocalPosition(); };
  EXPECT_EQ(place(), Vec3(0.92f, 0.7f, -4.23f));
  // Before zooming in, a vertical drag must leave the height at 0.7.
  Drag({0.5f, 0.5f}, {0.5f, 0.1f});
  Wait(1);
  EXPECT_NEAR(place().y, 0.7f, 0.001f);

  Finger(TouchPhase::Began, {0.45f, 0.5f}, 0);
  Finger(TouchPhase::Began, {0.55f, 0.5f}, 1);
  // The second finger moves from 0.57 to about 0.97 in small steps, widening the gap from 0.1 to
  // about 0.52.
  for (int i = 0; i < 200; ++i) Finger(TouchPhase::Moved, {0.57f + 0.002f * static_cast<float>(i), 0.5f}, 1);
  Finger(TouchPhase::Ended, {0.97f, 0.5f}, 1);
  Finger(TouchPhase::Ended, {0.45f, 0.5f}, 0);
  Wait(3);
  EXPECT_NEAR(place().z, -1.5f, 0.3f);
  EXPECT_LT(place().x, 0.45f);
  // Three long drags would carry the camera far, so the end height also tests the upper limit of
  // 1.3.
  for (int i = 0; i < 3; ++i) Drag({0.5f, 0.9f}, {0.5f, 0.1f});
  Wait(1);
  EXPECT_GT(place().y, 0.8f);
  EXPECT_LE(place().y, 1.3f);
}
