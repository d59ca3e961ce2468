#pragma once
#include "combat/cameras/hero_camera.h"
#include "core/effects/effect_type.h"

// Shows the cameras that follow a hero, and visual effects. The hero walks in a circle until the user moves
// the joystick.
class CameraShowroom : public Component {
 public:
  static void Describe(Kind<CameraShowroom>& kind);

  void OnStart() override;
  void OnFrame() override;

  void OnAction();
  void OnFollow();
  void OnLobby();
  void OnView(int mode);
  void OnShake();
  void OnCritical();
  void OnHighlight();
  void OnChat();
  void OnPartner();
  void OnEffect();
  void PlayEffect();

  Ref<SceneObject> hero, eye;
  Ref<Joystick> joystick;

 private:
  void FreeEye(bool usesActionCamera);
  void Walk(const Vec3& direction);
  Routine ShowOff();

  EffectType effect = EffectType::MONSTER_HIT;
  bool isNear = false;
  RoutineHandle showingOff;
  float angle = 0; // position on the circle
};
