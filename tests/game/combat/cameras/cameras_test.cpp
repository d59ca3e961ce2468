#include <gmock/gmock.h>

#include "combat/cameras/camera_manager.h"
#include "combat/cameras/main_camera_manager.h"
#include "combat/cameras/spacial_direct_camera.h"
#include "combat/monsters/spawn_manager.h"
#include "core/settings/game_option.h"
#include "core/settings/present_region.h"
#include "engine/drawing/visual.h"
#include "engine/physics/agent.h"
#include "kit/bare_field.h"
#include "kit/own_tables.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/town/lobby_camera.h"
#include "world/town/world_map_lobby.h"
#include "world/travel/vehicle_manager.h"
#include "world/windows/ui_world_map.h"

using testing::ElementsAre;
using enum E_SceneType;

namespace {

MATCHER_P(IsAt, place, "") {
  *result_listener << arg.x << ", " << arg.y << ", " << arg.z;
  return glm::distance(arg, place) < 0.01f;
}

// Moves its object when agents move.
class Walker : public Component {
 public:
  static void Describe(Kind<Walker>& kind) { kind.Order(KindOf<Agent>().order); }
  void OnFrame() override { Object().SetPosition(Object().Position() + forward); }
};

// A hero, the scene's camera, and a HUD with a joystick in its lower left corner.
class CamerasTest : public OwnTables {
 public:
  CamerasTest() {
    for (const auto scene : {PRIVATELOBBY, LOBBY, FIELD, DUNGEON, PERFORM}) {
      const int type = static_cast<int>(scene);
      scenes += fmt::format("{0},Scene{0},,{0},,{0}\n", type);
      areas += fmt::format("{0},{0},{0},1,-500,-500,500,500\n", type);
    }
    Publisher("Scene_total", scenes);
    Publisher("World_FieldArea", areas);
    Publisher("BaseInfo_Vehicle", "7,2000\n");
    AddAssetFolder(ASSETS);
    Load();
    Interface(R"(<joystick at="VAREdodiz" x="-500" y="-200"/>)")->name = "_VAVeriviza";
    eye.Object().tag = "MainCamera";
    options.SetEnabled(false); // the tests only need the values of the settings
    In(FIELD);
  }

  static void In(E_SceneType scene) { SetPresentRegion(static_cast<int>(scene)); }

  MainCameraManager& ActionCamera() {
    auto& rig = *LoadTemplate("Prefabs/InGame/MainCameraManager")->Copy()->Get<MainCameraManager>();
    Frame();
    rig.SetCameraTarget(hero);
    Frame();
    return rig;
  }

  // Sets a finger's position, in pixels from the lower left corner.
  static void Finger(int number, TouchPhase phase, Vec2 place) {
    PostInput(TouchEvent{number, phase, place});
  }
  // Puts two fingers on the screen at that distance, then moves them nearer or farther.
  void Pinch(float before, float after) {
    Finger(0, TouchPhase::Began, {600, 360});
    Finger(1, TouchPhase::Began, {600 + before, 360});
    Frame();
    Finger(1, TouchPhase::Moved, {600 + after, 360});
    Frame();
  }
  void LiftFingers() {
    Finger(1, TouchPhase::Ended, {800, 360});
    Frame();
    Finger(0, TouchPhase::Ended, {600, 360});
    Frame();
  }

  GameOption& options = NewObject("GameOption").Add<GameOption>();
  Ref<SceneObject> hero = NewObject("Hero");
  Camera& eye = NewObject("Eye").Add<Camera>();

 private:
  std::string scenes, areas;
};

using ActionCameraTest = CamerasTest;
using FollowCameraTest = CamerasTest;
using LobbyCameraTest = CamerasTest;

} // namespace

TEST_F(ActionCameraTest, ItFollowsItsHero) {
  MainCameraManager& rig = ActionCamera();
  for (const Vec3& place : {Vec3(3, 0, 4), Vec3(-20, 5, 1)}) {
    hero->SetPosition(place);
    Frame();
    EXPECT_THAT(rig.Object().Position(), IsAt(place));
  }
  EXPECT_NEAR(glm::distance(eye.Object().Position(), hero->Position() + up * 0.75f), 14, 0.01f);
  options.cameraFOV = 18 + 0.1f * (80 - 18); // 10 percent
  rig.SetChatMovePos(true);
  Frame();
  EXPECT_THAT(rig.Object().Position(), IsAt(hero->Position() - right * 0.7f));
  rig.SetCameraTarget(nullptr);
  EXPECT_EQ(rig.avatarT, hero);
  EXPECT_TRUE(Logged("Camera Target is Null!!!!!!!!!"));
}

TEST_F(ActionCameraTest, RidersAreSeenFromHigherUp) {
  auto& player = hero->Add<WorldMap_PC_Controller>();
  player.pcState = hero->Add<Worldmap_PC_State>();
  player.vehicleID = 7;
  auto& field = BareField();
  field.playerMgr->Register(player, {});
  field.vehicleManager = field.Object().Add<VehicleManager>();
  MainCameraManager& rig = ActionCamera();
  EXPECT_THAT(rig.Object().Position(), IsAt(Vec3(0)));
  player.pcState->IsRide = true;
  Frame();
  EXPECT_THAT(rig.Object().Position(), IsAt(Vec3(0, 0.5f, 0)));
}

TEST_F(ActionCameraTest, PresetViewsComeFromTheSameSide) {
  MainCameraManager& rig = ActionCamera();
  rig.SetCameraMode(MainCameraModeType::TOP_VIEW, 190);
  Wait(1);
  for (const auto& [mode, fov, pitch] : {std::tuple(MainCameraModeType::BACK_VIEW, 36.6f, 5.0f),
                                         {MainCameraModeType::QUARTER_VIEW, 49.0f, 22.0f},
                                         {MainCameraModeType::TOP_VIEW, 80.0f, 43.0f}}) {
    rig.SetCameraMode(mode);
    EXPECT_NEAR(options.GetCameraFOV(), fov, 0.01f);
    Wait(2);
    EXPECT_NEAR(eye.fieldOfView, fov, 0.1f);
    EXPECT_NEAR(eye.Object().Euler().x, pitch, 0.1f);
    EXPECT_NEAR(rig.GetAngleY(), 190, 0.1f);
  }
}

TEST_F(ActionCameraTest, OneFingerOnTheSceneTurnsTheView) {
  MainCameraManager& rig = ActionCamera();
  const float yaw = rig.GetAngleY();
  Finger(0, TouchPhase::Began, {800, 360});
  Frame();
  Finger(0, TouchPhase::Moved, {900, 360});
  Frame();
  EXPECT_NEAR(rig.GetAngleY(), yaw + 100 * 5 / 60.0f, 0.01f);
  EXPECT_FLOAT_EQ(options.camera_angle_y, rig.GetAngleY());
  for (const auto& [height, pitch] : {std::pair(10'000.0f, 5.0f), {-10'000.0f, 45.0f}}) {
    Finger(0, TouchPhase::Moved, {900, height});
    Frame();
    EXPECT_NEAR(eye.Object().Euler().x, pitch, 0.01f);
  }
  Finger(0, TouchPhase::Ended, {900, 360});
  Frame(2);

  // A finger on the joystick moves the hero. Meanwhile, a second one turns the view.
  const float before = rig.GetAngleY();
  const Vec2 stick{140, 160};
  Finger(0, TouchPhase::Began, stick);
  Frame();
  Finger(0, TouchPhase::Moved, stick + Vec2(30, 0));
  Frame();
  EXPECT_FLOAT_EQ(rig.GetAngleY(), before);
  Finger(1, TouchPhase::Began, {800, 360});
  Frame();
  Finger(1, TouchPhase::Moved, {812, 360});
  Frame();
  EXPECT_NEAR(rig.GetAngleY(), before + 1, 0.01f);
  Finger(0, TouchPhase::Moved, stick);
  Frame();
  EXPECT_NEAR(rig.GetAngleY(), before + 1, 0.01f);
  LiftFingers();

  // One finger moves the hero and the other one turns the view, even if both touch at once.
  for (const int onStick : {0, 1}) {
    const float start = rig.GetAngleY();
    for (const int number : {0, 1})
      Finger(number, TouchPhase::Began, number == onStick ? stick : Vec2(800, 360));
    Frame();
    Finger(onStick, TouchPhase::Moved, stick + Vec2(30, 0));
    Frame();
    EXPECT_NEAR(rig.GetAngleY(), start, 0.01f) << onStick;
    Finger(1 - onStick, TouchPhase::Moved, {812, 360});
    Frame();
    EXPECT_NEAR(rig.GetAngleY(), start + 1, 0.01f) << onStick;
    LiftFingers();
  }
}

TEST_F(ActionCameraTest, ItTurnsBehindTheHeroUntilAFingerTurnsIt) {
  MainCameraManager& rig = ActionCamera();
  hero->SetEuler({0, 200, 0});
  rig.ResetCameraRotate(true);
  Wait(3);
  EXPECT_NEAR(rig.GetAngleY(), 200, 0.1f);
  EXPECT_NEAR(options.camera_angle_y, 200, 0.1f);
  Finger(0, TouchPhase::Began, {800, 360});
  Frame(2);
  Finger(0, TouchPhase::Ended, {800, 360});
  Frame(2);
  hero->SetEuler({0, 90, 0});
  Wait(1);
  EXPECT_NEAR(rig.GetAngleY(), 200, 0.1f);
}

TEST_F(ActionCameraTest, TwoFingersZoom) {
  MainCameraManager& rig = ActionCamera();
  Pinch(200, 210); // 10 pixels aren't enough
  Wait(1);
  EXPECT_NEAR(eye.fieldOfView, 35, 0.01f);
  Finger(1, TouchPhase::Moved, {811, 360});
  Wait(2);
  EXPECT_NEAR(eye.fieldOfView, 30, 0.01f);
  LiftFingers();
  EXPECT_NEAR(options.GetCameraFOV(), 30, 0.01f);
  Pinch(200, 150);
  Wait(2);
  EXPECT_NEAR(eye.fieldOfView, 35, 0.01f);
  Finger(0, TouchPhase::Ended, {600, 360}); // either finger may be lifted first
  Frame();
  EXPECT_NEAR(options.GetCameraFOV(), 35, 0.01f);
  rig.SetCameraView(10); // not beyond the limit
  Wait(2);
  EXPECT_FLOAT_EQ(eye.fieldOfView, 18);
  Pinch(200, 205); // one finger moves the hero, the other one attacks
  LiftFingers();
  EXPECT_NEAR(options.GetCameraFOV(), 35, 0.01f);

  Interface(R"(<button at="Attack" x="500" y="-200"/>)");
  Finger(0, TouchPhase::Began, {1000, 250});
  Finger(1, TouchPhase::Began, {1140, 160});
  Frame();
  Finger(1, TouchPhase::Moved, {1040, 220}); // one finger slides off its button
  Frame();
  LiftFingers();
  Wait(2);
  EXPECT_FLOAT_EQ(eye.fieldOfView, 18);

  const Vec2 stick{140, 160};
  Finger(0, TouchPhase::Began, stick);
  Frame();
  Finger(1, TouchPhase::Began, {800, 360});
  Frame(2);
  Finger(0, TouchPhase::Ended, stick); // the hero stops, but continues to attack
  Finger(1, TouchPhase::Moved, {801, 360});
  Frame();
  Finger(1, TouchPhase::Ended, {801, 360});
  Wait(2);
  EXPECT_FLOAT_EQ(eye.fieldOfView, 18);
  EXPECT_NEAR(options.GetCameraFOV(), 35, 0.01f);
}

TEST_F(ActionCameraTest, ItShakesForAWhile) {
  MainCameraManager& rig = ActionCamera();
  const auto offset = [&] { return glm::length(rig.Object().Position()); };
  rig.OnShake(10, 0.05f, false);
  for (int frame = 0; frame <= 10; ++frame) {
    EXPECT_GT(offset(), 0) << frame;
    EXPECT_LE(offset(), 0.05f) << frame;
    Frame();
  }
  EXPECT_EQ(offset(), 0);
  rig.OnShake(3, 1, true);
  EXPECT_EQ(rig.Object().Position().y, 0);
}

TEST_F(ActionCameraTest, CriticalHitsJoltIt) {
  MainCameraManager& rig = ActionCamera();
  const Ref<Animator> jolt = rig.Object().Get<Animator>();
  rig.CriticalCamera();
  Wait(0.2);
  EXPECT_NE(rig.Object().Position(), Vec3(0));
  rig.CriticalCamera(); // ignored, because the first jolt isn't over
  EXPECT_GT(jolt->NormalizedTime(), 0.5f);
  Wait(0.2);
  EXPECT_TRUE(jolt->In("Normal"));
  rig.CriticalCamera();
  EXPECT_TRUE(jolt->In("Critical_Camera"));
  rig.Object().SetActive(false); // while the jolt is playing
  rig.Object().SetActive(true);
  rig.CriticalCamera();
  EXPECT_TRUE(jolt->In("Critical_Camera"));
}

TEST_F(ActionCameraTest, HighlightsAreSeenFromNearby) {
  MainCameraManager& rig = ActionCamera();
  eye.fieldOfView = 60;
  rig.HighlightZoom(true);
  EXPECT_FLOAT_EQ(eye.fieldOfView, 30);

  In(PERFORM);
  rig.SetCameraMode(MainCameraModeType::TOP_VIEW);
  Wait(2);
  for (int highlight = 0; highlight < 2; ++highlight) { // the second time before the view has moved back
    rig.HighlightZoom(true);
    Wait(1);
    EXPECT_LT(eye.fieldOfView, 40);
    rig.HighlightZoom(false);
    Frame(3);
  }
  Wait(2);
  EXPECT_NEAR(eye.fieldOfView, 80, 0.5f);
}

TEST_F(ActionCameraTest, GraphicsLevelsChooseTheEffectsOverThePicture) {
  auto& effects = NewObject("Post-process Volume").Add<PostProcessVolume>();
  options.graphicsOption = 0;
  MainCameraManager& rig = ActionCamera();
  const auto shown = [&effects] {
    return std::tuple(effects.colorGrading, effects.depthOfField, effects.bloom, effects.vignette);
  };
  rig.EnableVignette(true);
  rig.ApplyPostProcessingOption(); // without a world map, nothing changes
  EXPECT_EQ(shown(), std::tuple(false, false, false, true));
  auto& map = NewObject("Map").Add<UI_WorldMap>();
  for (const auto& [scene, level, grading, rest] : {std::tuple(FIELD, 0, true, false),
                                                    {LOBBY, 1, true, false},
                                                    {FIELD, 2, true, true},
                                                    {FIELD, 3, false, false},
                                                    {DUNGEON, 0, true, true}}) {
    map.eCurrentSceneType = scene;
    options.graphicsOption = level;
    rig.ApplyPostProcessingOption();
    EXPECT_EQ(shown(), std::tuple(grading, rest, rest, false)) << NameOf(scene) << level;
  }
}

TEST_F(ActionCameraTest, WallsPushItTowardsTheHero) {
  auto& effects = NewObject("Post-process Volume").Add<PostProcessVolume>();
  options.camera_angle_x = options.camera_angle_y = 0;
  ActionCamera();
  Wait(1);
  EXPECT_TRUE(effects.depthOfField);
  const auto wall = Template(
                        "<template name='Wall'><surface z='-2.5' size='9 9 0.1' layer='MMO_Map_Collider'/>"
                        "</template>")
                        ->Copy();
  Wait(2);
  EXPECT_NEAR(eye.Object().Position().z, -2.45f, 0.05f);
  EXPECT_FALSE(effects.depthOfField);
  wall->Destroy();
  Wait(2);
  EXPECT_NEAR(eye.Object().Position().z, -14, 0.1f);
  EXPECT_TRUE(effects.depthOfField);
}

TEST_F(ActionCameraTest, ASceneWithWallsRaisesALowView) {
  options.camera_angle_x = 5;
  options.camera_angle_y = 90;
  const auto arena = Template(R"(<template name="Arena">
    <include template="Prefabs/InGame/MainCameraManager" at="Rig">
      <MainCameraManager min_vertical_angle="38"/>
    </include>
  </template>)")
                         ->Copy();
  MainCameraManager& rig = *arena->Find("Rig")->Get<MainCameraManager>();
  Frame();
  rig.SetCameraTarget(hero);
  Wait(1);
  EXPECT_NEAR(eye.Object().Euler().x, 38, 0.1f);
  EXPECT_NEAR(rig.GetAngleY(), 90, 0.1f);
  EXPECT_EQ(options.camera_angle_x, 5); // the next scene shows the camera low again
}

TEST_F(ActionCameraTest, WhatStandsBeforeTheHeroFades) {
  ActionCamera();
  const Vec3 way = glm::normalize(eye.Object().Position() - hero->Position());
  const auto opacityOf = [&](const char* thing, const Vec3& place) {
    const auto object = LoadTemplate(thing)->Copy();
    object->SetPosition({place.x, 0, place.z});
    Frame(30);
    return std::exchange(object->Get<Model>()->material.opacity, 1.0f);
  };
  EXPECT_FLOAT_EQ(opacityOf("Scenery/House", way * 5.0f), 0.25f);
  EXPECT_FLOAT_EQ(opacityOf("Scenery/House", way * -5.0f), 1);
  EXPECT_FLOAT_EQ(opacityOf("Scenery/House", way * 40.0f), 1);
  EXPECT_FLOAT_EQ(opacityOf("Scenery/Banner", way * 3.0f), 0.25f);
}

TEST_F(FollowCameraTest, ItShowsOffAHeroWhoComesIntoPlay) {
  auto& camera = eye.Object().Add<CameraManager>();
  Frame();
  camera.SetCameraTarget(hero);
  camera.SwapEventCameraUp(hero);
  EXPECT_THAT(camera.Object().Position(), IsAt(Vec3(0, 2, 4)));
  camera.SwapEventCameraDown(hero);
  Wait(0.25);
  EXPECT_NEAR(camera.Object().Euler().x, 15, 1.1f);
  camera.SwapEventCameraRotation(hero);
  EXPECT_EQ(Time().scale, 0);
  Wait(1);
  EXPECT_THAT(camera.Object().Position(), IsAt(Vec3(0, 2, -4)));
  Wait(1.5);
  EXPECT_EQ(Time().scale, 1);
  camera.SwapEventFinish(hero);
  Frame();
  EXPECT_THAT(camera.Object().Position(), IsAt(Vec3(0, 4.5f, -3.5f)));
}

TEST_F(FollowCameraTest, InAFieldItLooksDownAtTheHero) {
  BareField();
  auto& camera = eye.Object().Add<CameraManager>();
  hero->SetPosition({10, 1, 10});
  camera.SetCameraTarget(hero); // even before the camera has started
  const Vec3 offset(0, 4.5f, -3.5f);
  EXPECT_THAT(camera.Object().Position(), IsAt(hero->Position() + offset));
  EXPECT_THAT(camera.Object().Forward(), IsAt(glm::normalize(Vec3(0, -4, 3.5f))));
  hero->SetPosition({12, 1, 10});
  Frame();
  EXPECT_THAT(camera.Object().Position(), IsAt(hero->Position() + offset));

  // When it zooms in, the camera moves down and still looks at the hero.
  options.maxFOV = 80;
  options.SetCameraFOV(55);
  camera.SetCameraTarget(hero);
  eye.fieldOfView = 30;
  camera.SetCameraView(30);
  Wait(3);
  const float sunk = 2 * (1 - 12 / 37.0f);
  EXPECT_THAT(camera.Object().Position(), IsAt(hero->Position() + offset - up * sunk));
  EXPECT_THAT(camera.Object().Forward(), IsAt(glm::normalize(Vec3(0, sunk - 4, 3.5f))));
  camera.SetCameraView(60);
  Wait(3);
  EXPECT_THAT(camera.Object().Position(), IsAt(hero->Position() + offset));
  Pinch(200, 300);
  Wait(3);
  EXPECT_NEAR(eye.fieldOfView, 55, 0.1f);
}

TEST_F(LobbyCameraTest, ItKeepsItsPlaceBesideTheHero) {
  auto& camera = eye.Object().Add<Camera_Test>();
  Frame();
  camera.Object().SetPosition({1, 5, -6});
  camera.Init(hero);
  hero->SetPosition({10, 0, 0});
  Frame();
  EXPECT_THAT(camera.Object().Position(), IsAt(Vec3(11, 5, -6)));
  options.cameraFOV = options.GetChangeCameraFOV(10);
  camera.SetChatMovePos(true);
  Frame();
  EXPECT_THAT(camera.Object().Position(), IsAt(Vec3(10.3f, 5, -6)));
  camera.SetChatMovePos(false);
  Pinch(200, 300);
  Wait(2);
  EXPECT_NEAR(eye.fieldOfView, 30, 0.01f);
  camera.HighlightZoom(true);
  Wait(1);
  EXPECT_LT(eye.fieldOfView, 25);
  camera.HighlightZoom(false);
  Wait(1);
  EXPECT_NEAR(eye.fieldOfView, 30, 1);
}

TEST_F(LobbyCameraTest, InPrivateLobbiesViewpointsTakeOver) {
  In(PRIVATELOBBY);
  auto& camera = eye.Object().Add<Camera_Test>();
  Frame();
  camera.Object().SetPosition({0, 5, -6});
  camera.Init(hero);
  Pinch(200, 300);
  Wait(1);
  EXPECT_FLOAT_EQ(eye.fieldOfView, 60);

  const Ref<SceneObject> shelf = NewObject("Shelf"), view = NewObject("View", shelf);
  shelf->SetPosition({50, 0, 0});
  view->SetLocalEuler({0, 90, 0});
  EXPECT_TRUE(camera.Object().Send("TargetViewEnter", view));
  Wait(3);
  EXPECT_THAT(camera.Object().Position(), IsAt(Vec3(50, 0, 0)));
  EXPECT_THAT(camera.Object().Forward(), IsAt(right));
  camera.SetChatMovePos(true);
  Frame();
  EXPECT_THAT(camera.Object().Position(), IsAt(Vec3(49.5f, 0, 0)));
  camera.Object().Send("TargetViewExit");
  Wait(3);
  EXPECT_THAT(camera.Object().Position(), IsAt(Vec3(-1, 5, -6)));
  EXPECT_THAT(camera.Object().Forward(), IsAt(forward));
}

TEST_F(CamerasTest, TheSceneAndTheSettingsChooseTheCamera) {
  EXPECT_FALSE(HeroCamera::Current());
  const HeroCamera& action = ActionCamera();
  EXPECT_EQ(HeroCamera::Current().Get(), &action);
  options.isActionCamera = false;
  const HeroCamera& lobby = eye.Object().Add<Camera_Test>();
  EXPECT_EQ(HeroCamera::Current().Get(), &lobby);
  const HeroCamera& follower = NewObject("Follower").Add<CameraManager>();
  EXPECT_EQ(HeroCamera::Current().Get(), &follower);
}

TEST_F(CamerasTest, TheyBindWithoutTheSettings) {
  options.Object().DestroyNow();
  BareField();
  auto& town = eye.Object().Add<Camera_Test>();
  auto& field = eye.Object().Add<CameraManager>();
  Frame();
  for (HeroCamera* camera : std::initializer_list<HeroCamera*>{&town, &field}) {
    eye.fieldOfView = 60;
    camera->SetCameraTarget(hero);
    EXPECT_EQ(eye.fieldOfView, 35);
  }
}

TEST_F(CamerasTest, NoneIsAFrameBehindItsHero) {
  const Ref<SceneObject> follower = NewObject("Follower"), lobby = NewObject("Lobby");
  MainCameraManager& rig = ActionCamera();
  follower->Add<CameraManager>().SetCameraTarget(hero);
  lobby->Add<Camera_Test>().SetCameraTarget(hero);
  hero->Add<Walker>();
  Frame(3);
  EXPECT_THAT(rig.Object().Position(), IsAt(hero->Position()));
  EXPECT_THAT(follower->Position(), IsAt(hero->Position() + OffsetCamera::usualOffset));
  EXPECT_THAT(lobby->Position(), IsAt(hero->Position()));
}

TEST_F(CamerasTest, CutsHaveACameraOfTheirOwn) {
  const auto cut = Template(R"(<template name="Cut">
    <SpacialDirectCamera spacialCamera="Eye" cameraParent="Eye/Bone"/>
    <object at="Eye/Bone"/>
  </template>)")
                       ->Copy();
  auto& camera = *cut->Get<SpacialDirectCamera>();
  camera.InitCamera(static_cast<SpecialCameraType>(3));
  EXPECT_EQ(Camera::All().size(), 2u); // the scene's and that of the interface
  camera.InitCamera(SpecialCameraType::BOSS);
  EXPECT_EQ(Camera::All().size(), 2u);
  camera.ShowCamera();
  EXPECT_EQ(Camera::All().size(), 3u);
  EXPECT_THAT(Camera::All().at(1)->Object().Forward(), IsAt(-right)); // drawn before the interface
  camera.EndCamera();
  EXPECT_EQ(Camera::All().size(), 2u);
}
