/*
 * Draws a whole frame, camera by camera, into one picture. A first round lets each camera collect
 * its visuals, light and lamps into its own world picture; a second round hands these to the
 * renderer. For each camera, solids come first, then widgets if it is an interface camera, then
 * flat shapes, then image effects. The overlays follow once all cameras are done.
 */
#include "engine/drawing/frame_drawer.h"

#include <algorithm>

#include "engine/drawing/hidden_ground.h"
#include "engine/drawing/overlay.h"
#include "engine/widgets/interface_view.h"

namespace {

// Applies the light that a scene has set for all its materials.
void ApplySharedMaterial(SceneLight& light) {
  const Material& shared = SharedMaterial();
  const auto sky = shared.vectors.find("_UE4SkyColor"), ground = shared.vectors.find("_UE4GroundColor");
  // A sky colour of zero counts as not set, so the ambient and ground light stay as they are. The
  // darkness below comes later, because it has to act on the final ambient light.
  if (sky != shared.vectors.end() && ground != shared.vectors.end() && sky->second != Vec4(0)) {
    light.ambient = {sky->second.x, sky->second.y, sky->second.z, 1};
    light.ground = {ground->second.x, ground->second.y, ground->second.z, 1};
  }
  const auto darkness = shared.numbers.find("_GlobalDarkness");
  if (darkness == shared.numbers.end()) return;
  constexpr Color night{0.04f, 0.05f, 0.09f, 1};
  light.color = Blend(light.color, night, darkness->second);
  light.ambient = Blend(light.ambient, night, darkness->second);
}

} // namespace

void LookAtWorld(const Camera& camera, WorldPicture& picture) {
  SceneView& scene = picture.scene;
  scene.view = camera.View();
  scene.projection = camera.Projection();
  scene.clear = camera.clear;
  scene.background = camera.background;
  if (const Ref<Daylight> day = Daylight::instance) {
    scene.light = day->LightNow();
    scene.fog = day->fog;
  }
  ApplySharedMaterial(scene.light);
  // Pictures are reused from frame to frame, so the old content has to go before visuals add
  // theirs.
  scene.solids.clear();
  scene.lamps.clear();
  picture.flat.Clear();
  picture.flat.Look(scene.projection * scene.view, ScreenSize(), true);
  picture.volume = ViewVolume(scene.projection * scene.view, static_cast<float>(ScreenSize().y));
  std::vector<Ref<Visual>> seen;
  std::ranges::copy_if(Visual::All(), std::back_inserter(seen), [&camera](const Ref<Visual>& visual) {
    return camera.layers.Has(visual->Object().layer) && !visual->Object().Leaving();
  });
  // Visuals of equal order keep the order in which they were listed.
  std::ranges::stable_sort(seen, {}, [](const Ref<Visual>& visual) { return visual->order; });
  for (const Ref<Visual>& visual : seen) visual->Draw(picture);
  // This has to wait until every visual has added its solids, because any of them can hide ground.
  LeaveOutHiddenGround(scene.solids, picture.volume);
  // Nearest lamps come first, after those without a range: distances 5 and 2 and a lamp of range 0
  // give 0, 2, 5.
  std::ranges::sort(scene.lamps, {}, [eye = camera.Object().Position()](const SceneLamp& lamp) {
    return lamp.range > 0 ? glm::distance(lamp.position, eye) : 0;
  });
}

void FrameDrawer::Draw(glm::ivec2 window) {
  renderer.Begin(ScreenSize());
  const InterfaceView interface;
  Work work;
  const std::vector<Ref<Camera>> cameras = Camera::All();
  worlds.resize(cameras.size());
  // Collect all worlds before drawing any, because the test for solids below looks ahead to later
  // cameras.
  for (std::size_t i = 0; i < cameras.size(); ++i) LookAtWorld(*cameras[i], worlds[i]);
  const auto hasSolids = [](const WorldPicture& world) { return !world.scene.solids.empty(); };
  for (std::size_t i = 0; i < cameras.size(); ++i) {
    const Ref<Camera>& camera = cameras[i];
    const WorldPicture& world = worlds[i];
    // True once neither this camera nor a later one has solids. If only the second of three has
    // some, this runs just for the third.
    if (std::none_of(worlds.begin() + static_cast<std::ptrdiff_t>(i), worlds.end(), hasSolids))
      renderer.Flatten();
    work.world += renderer.Draw(world.scene);
    if (const auto flat = camera.As<InterfaceCamera>()) {
      canvas.Clear();
      interface.Draw(*flat, canvas);
      work.interface += renderer.Draw(canvas);
    }
    // Draw the flat shapes of the world after the widgets, because a window's particles are in front of the
    // window.
    work.world += renderer.Draw(world.flat);
    for (const Ref<ImageEffect>& effect : ImageEffect::All()) {
      // An effect whose object has no camera belongs to the main camera.
      const Ref<Camera> own = effect->Object().Get<Camera>();
      if ((own ? own : Camera::Main()) == camera && !effect->Idle()) renderer.Draw(*effect);
    }
  }
  canvas.Clear();
  Overlay::DrawAll(canvas);
  work.interface += renderer.Draw(canvas);
  lastWork = work;
  renderer.Finish(window);
}

Bitmap FrameDrawer::Look() {
  Draw(ScreenSize());
  return renderer.Frame();
}
