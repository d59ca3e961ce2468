#pragma once
#include <optional>

#include "combat/cameras/hero_camera.h"
#include "core/effects/post_process_volume.h"
#include "core/helpers/hook.h"
#include "tables/rows/kinds/scene_type.h"

struct Touch;

enum class MainCameraModeType : std::int32_t { NOT_SETTED = -1, TOP_VIEW, QUARTER_VIEW, BACK_VIEW };

// The action camera. One finger turns it around the hero, two fingers zoom. Its object follows the hero. The
// child "Camera_Focus" turns; the scene's camera is attached to "Camera_Pos" below that.
class MainCameraManager : public HeroCamera {
 public:
  static inline Ref<MainCameraManager> instance; // camera of the newest scene

  static void Describe(Kind<MainCameraManager>& kind);
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

  void SetCameraTarget(const Ref<SceneObject>& target) override;
  Ref<Camera> GetMainCamera() override;
  void HighlightZoom(bool zoomIn) override;
  // Sets a preset view. `yaw` is the direction of view; without it, the camera keeps its direction.
  void SetCameraMode(MainCameraModeType mode) { SetCameraMode(mode, GetAngleY()); }
  void SetCameraMode(MainCameraModeType mode, float yaw);
  // If true, the camera turns behind the hero until the player turns it.
  void ResetCameraRotate(bool reset) { isResetRotate = reset; }
  float GoalPitch() const { return angleHorizontal; } // pitch to which the camera turns
  float GetAngleY() const { return cameraFocus ? cameraFocus->Euler().y : 0; }

  void ApplyPostProcessingOption();
  void EnableColorGrading(bool enable) { Enable(&PostProcessVolume::colorGrading, enable); }
  void EnableDepthOfField(bool enable) { Enable(&PostProcessVolume::depthOfField, enable); }
  void EnableBloom(bool enable) { Enable(&PostProcessVolume::bloom, enable); }
  void EnableVignette(bool enable) { Enable(&PostProcessVolume::vignette, enable); }
  bool GetCurrentDepthOfField() const { return postProcess && postProcess->depthOfField; }

  int min_vertical_angle = 5, max_vertical_angle = 45;
  float reset_rotate_power = 3.5f;
  float accel_rotate_power = 5;
  float smooth_follow_rotate_speed = 100;

 private:
  // Returns the direction in which the player looked in the last scene, within the limits of this scene.
  Vec3 StartAngles() const;
  float ClampPitch(float pitch) const;
  void TakeCamera();
  void AttachCamera();
  void Enable(bool PostProcessVolume::* effect, bool enable);
  Vec3 GetVehicleMovePos() const;
  // Turns or zooms the view as the player's fingers move. Returns true while a finger turns it, or while it
  // turns behind the hero.
  bool Turn();
  void RotateByTouch();
  void ChooseFinger();
  void Rotate(const Touch& finger);
  bool IsOnWidget(const Touch& finger) const;
  void SetCameraRotate(float speed);
  void Settle();
  void TurnBehindHero();

  Ref<PostProcessVolume> postProcess;
  Ref<SceneObject> cameraFocus; // object "Camera_Focus"
  float angleHorizontal = 0, angleVertical = 0; // pitch and yaw to which the camera turns
  bool isHighlighted = false;
  bool isResetRotate = false;
  bool isRotating = false; // the finger `rotatingFinger` turns the camera
  int rotatingFinger = 0;
  bool isFirstJoystickTouch = false; // the finger on the joystick touched the screen before the other one
};

// Returns the kind of the town or field that is shown, or nullopt in a stage.
inline constinit Hook<std::optional<E_SceneType>()> WorldScene;
void MakeFreeCamera(); // creates the action camera if the player has chosen it
