/*
 * Attaches the camera rig of a cinematic and switches its view on and off. InitCamera copies the
 * rig for the given type under `cameraParent` and leaves the second camera inactive until Show
 * activates it.
 */
#include "combat/cameras/spacial_direct_camera.h"

#include "engine/drawing/camera.h"
#include "engine/scene/assets.h"

COMPONENT(SpacialDirectCamera);

void SpacialDirectCamera::Describe(Kind<SpacialDirectCamera>& kind) {
  kind.Member("spacialCamera", &SpacialDirectCamera::spacialCamera);
  kind.Member("cameraParent", &SpacialDirectCamera::cameraParent);
}

void SpacialDirectCamera::InitCamera(SpecialCameraType type) {
  constexpr std::array names{"SpecialSkill_Camera", "AppearBoss_Camera", "Victory_Camera"};
  const auto number = static_cast<std::size_t>(type);
  // A negative type becomes a huge unsigned number, so this one check rejects values on both sides
  // of the range.
  if (number >= names.size()) return;
  const auto prefab = LoadTemplate(fmt::format("Model/DirectCamera/DirectRootCamera/{}", names[number]));
  if (!prefab || !cameraParent) return;
  prefab->CopyUnder(cameraParent, SceneObject::Place::Zero)->SetLocalEuler({0, -90, 0});
  Show(false);
}

void SpacialDirectCamera::Show(bool show) {
  if (!spacialCamera) return;
  const auto camera = spacialCamera->GetBelow<Camera>(true), main = Camera::Main();
  if (show && camera && main) camera->background = main->background; // the stage's sky
  spacialCamera->SetActive(show);
}
