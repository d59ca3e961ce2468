#pragma once
#include "combat/cameras/hero_camera.h"

// A camera that keeps its distance and direction from the hero. It sits on the camera's own object. Zoomed in
// beyond the usual view it sinks, and looks at the hero anew.
class OffsetCamera : public HeroCamera {
 public:
  static constexpr Vec3 usualOffset{0, 4.5f, -3.5f}; // from the hero

  void SetCameraView(float fov) override;
  void SetHDR(bool isHDR);

 protected:
  void OnPinched(float fov) override { htarget = SinkingAt(fov); }
  // For fingers to zoom, from the view that the player chose last or from one of the scene.
  void AllowZoom(float fov);
  void Follow(const Vec3& point);
  void LookAtHero();
  // Where zooming has moved the camera.
  void AimAnew();
  void EaseZoom();
  void Sink();

 private:
  float SinkingAt(float fov) const;

  float htarget = 0, _HighPivot = 0; // how far it sinks, and has sunk, in metres
  float _AnglePivot = 0; // the same when it looked at the hero last
  Vec3 _firstAngle{0};
};
