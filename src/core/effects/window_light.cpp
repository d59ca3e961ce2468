/*
 * Darkens the main world while windows show scenes under light of their own. The first WindowLight
 * builds a DarkWorld, others that overlap with it share it through a weak pointer, and the last
 * one to go destroys it.
 */
#include "core/effects/window_light.h"

#include "core/effects/ue4_sky_light.h"
#include "engine/drawing/visual.h"
#include "engine/scene/scene.h"

// Switches off the lights and the camera of the world. The destructor switches on again what still exists.
class DarkWorld {
 public:
  DarkWorld() {
    for (const std::string_view tag : {"World_Light", "MainCamera"}) {
      for (const Ref<SceneObject>& object : FindObjectsWithTag(tag)) {
        object->SetActive(false);
        switchedOff.push_back(object);
      }
    }
    if (!day) return;
    day->ambientIntensity = 1;
    if (sky) sky->SetEnabled(false);
  }
  DarkWorld(const DarkWorld&) = delete;
  DarkWorld& operator=(const DarkWorld&) = delete;
  ~DarkWorld() {
    for (const Ref<SceneObject>& object : switchedOff) {
      if (object) object->SetActive(true);
    }
    if (!day) return;
    day->light.ambient = ambient;
    day->ambientIntensity = intensity;
    if (sky) sky->SetEnabled(true);
  }

  const Ref<Daylight> day = Daylight::instance;

 private:
  // Members are initialized in this order, before the constructor's body: day comes first because
  // these read it, and they save the values from before the change.
  const Color ambient = day ? day->light.ambient : Color();
  const float intensity = day ? day->ambientIntensity : 1;
  const Ref<UE4SkyLight> sky = day ? day->Object().Get<UE4SkyLight>() : nullptr;
  std::vector<Ref<SceneObject>> switchedOff;
};

WindowLight::WindowLight(const Color& ambient) {
  static std::weak_ptr<DarkWorld> shared;
  world = shared.lock();
  if (!world) shared = world = std::make_shared<DarkWorld>();
  if (world->day) ambientBefore = std::exchange(world->day->light.ambient, ambient);
}

// This body runs before `world` is released, so the last window's color is overwritten by the one
// that DarkWorld saved.
WindowLight::~WindowLight() {
  if (world->day) world->day->light.ambient = ambientBefore;
}
