// Windows that show a scene of their own switch the world's lights and camera off while they are open.
#include "engine/base/color.h"
#include "engine/drawing/visual.h"
#include "engine/scene/scene.h"
#include "ui/hub/support_manager.h"

namespace {

void SetAmbient(const SceneLightInfo& ambient) {
  if (!Daylight::instance) return;
  Daylight::instance->light.ambient = ambient.SceneLightAmbi;
  Daylight::instance->ambientIntensity = ambient.SceneIntensity;
}

} // namespace

void SupportManager::LightDataSetting() {
  // A window that isn't listed here keeps the ambient light of the scene, though the world's
  // lights still go off.
  const SceneLightInfo dim{FromRgb(45, 45, 45)};
  _dicSceneLightInfo = {{PopupName::Store, {FromRgb(17, 14, 12)}},
                        {PopupName::Inventory, dim},
                        {PopupName::CharacterView, dim},
                        {PopupName::Epilogue, dim}};
}

// False belongs to opening a window and true to closing it, because value says whether the world
// is shown. Opening the same window twice is skipped: after Store with false, CurrLightPopuptype
// is Store, until a call with true sets it to None.
void SupportManager::SceneSetting(PopupName Type, bool value) {
  if (!value && Type == CurrLightPopuptype) return;
  // Has to come before LightSettng, which looks up the window's light by OpenPopup.
  OpenPopup = Type;
  LightSettng(value);
  CameraSetting(value);
  CurrLightPopuptype = value ? PopupName::None : Type;
}

void SupportManager::LightSettng(bool value) {
  if (value) {
    for (const Ref<SceneObject>& light : std::exchange(lstWorldLight, {})) {
      // A light may have gone with its scene while the window was open.
      if (light) light->SetActive(true);
    }
    if (std::exchange(isSceneLightSaved, false)) SetAmbient({SceneLightAmbi, SceneIntensity});
    return;
  }
  // A second window would take the light of the first for the scene's.
  if (Daylight::instance && !std::exchange(isSceneLightSaved, true)) {
    SceneLightAmbi = Daylight::instance->light.ambient;
    SceneIntensity = Daylight::instance->ambientIntensity;
  }
  // Lights are added to the list, not put in its place, because it may still hold those that an
  // earlier window has switched off.
  for (const Ref<SceneObject>& light : FindObjectsWithTag("World_Light")) {
    light->SetActive(false);
    lstWorldLight.push_back(light);
  }
  if (const auto own = _dicSceneLightInfo.find(OpenPopup); own != _dicSceneLightInfo.end())
    SetAmbient(own->second);
}

void SupportManager::CameraSetting(bool value) {
  if (!value) {
    const auto cameras = FindObjectsWithTag("MainCamera");
    // With no camera or several, none is switched off, and MainCamera keeps its former value. The
    // reference is kept so that the same camera can be switched on again.
    if (cameras.size() != 1) return;
    MainCamera = cameras.front();
  }
  if (MainCamera) MainCamera->SetActive(value);
}
