/*
 * Plays the victory motion and turns two scene lights to suit the hero's class. ActivateState aims
 * the lamps from a table, UpdateCustom switches the animator to the closing pose once the motion
 * is over, and DeactivateState resets the animation parameter and the flag for the next time. The
 * lamps keep their settings afterwards.
 */
#include "combat/heroes/states/pc_abstract_state.h"
#include "combat/units/hash_data.h"
#include "core/helpers/log_mgr.h"
#include "engine/drawing/visual.h"
#include "engine/scene/scene.h"

namespace {

// The victory pose at the end of a stage, with lights for the hero's class. The hero stays in the last pose.
class PC_State_Victory : public PC_AbstractState {
 public:
  static void Describe(Kind<PC_State_Victory>& kind) { kind.Extends<PC_AbstractState>(); }
  void ActivateState() override;
  void DeactivateState() override;
  void UpdateCustom() override;

 private:
  bool isVictoryIdle = false;
};

const HeroState victory(E_PC_State::VICTORY, KindOf<PC_State_Victory>);

struct ClassLighting {
  E_CHARACTER heroClass;
  Vec3 mainAngles, fillAngles;
};
constexpr float mainIntensity = 0.8f, fillIntensity = 0.2f;
constexpr ClassLighting lightings[]{
    {E_CHARACTER::LONG_SWARD, {33.56084f, 351.76678f, -15.50302f}, {14.5978f, -177.8478f, 176.6319f}},
    {E_CHARACTER::Macho, {33.56086f, 351.76678f, -15.50302f}, {32.06462f, -208.45901f, 168.9828f}},
    {E_CHARACTER::BOW, {19.684f, 17.218597f, -81.18042f}, {20.52026f, -164.2299f, 138.3664f}},
    {E_CHARACTER::SORCERER, {11.08938f, 327.78918f, -90.33353f}, {36.5722f, -180.84915f, -175.8561f}},
};

// Returns null for a class without an entry; the scene's lights are then left as they are.
const ClassLighting* GetCharacterLight(E_CHARACTER heroClass) {
  const auto found = std::ranges::find(lightings, heroClass, &ClassLighting::heroClass);
  return found != std::end(lightings) ? found : nullptr;
}

// Finds the lights for the victory pose. In some scenes, their name ends with a space.
Ref<SceneObject> FindLights() {
  const auto lights = FindObject("CharacterManagement_Light02 ");
  return lights ? lights : FindObject("CharacterManagement_Light02");
}

void Aim(SceneObject& lamp, const Vec3& angles, float intensity) {
  lamp.SetEuler(angles);
  if (const auto light = lamp.Get<Light>()) light->intensity = intensity;
}

void PC_State_Victory::ActivateState() {
  PC_AbstractState::ActivateState();
  const ClassLighting* lighting = GetCharacterLight(stateMgr->characterType);
  // The lights are only searched for if the class has an entry, so a non-null result also means
  // that lighting can be used below.
  const auto lights = lighting ? FindLights() : nullptr;
  if (!lights) return;
  // The names of the two lamps differ only in the capital L, so the spelling decides which lamp
  // gets which angles.
  if (const auto lamp = lights->Find("Directional Light")) Aim(*lamp, lighting->mainAngles, mainIntensity);
  if (const auto lamp = lights->Find("Directional light")) {
    lamp->SetActive(true);
    Aim(*lamp, lighting->fillAngles, fillIntensity);
  }
}

void PC_State_Victory::UpdateCustom() {
  CheckPlayingAniMotion(hashData().stateVictoryCeremony);
  // Once the flag is set, the parameters below are not written again on later updates.
  if (isVictoryIdle || !Reached(hashData().stateVictoryCeremony)) return;
  isVictoryIdle = true;
  animator().Set(hashData().paramVictory, 1);
  animator().Set(hashData().paramMainState, 0);
}

void PC_State_Victory::DeactivateState() {
  PC_AbstractState::DeactivateState();
  // Without this, the animator would still have the closing pose requested on the next entry.
  animator().Set(hashData().paramVictory, 0);
  isVictoryIdle = false;
}

} // namespace
