#pragma once
#include "combat/cameras/hero_camera.h"

// A camera that keeps its distance and direction from the hero. Add it to the camera's own object. If the
// player zooms in further than normal, the camera sinks and turns to the hero again.
class OffsetCamera : public HeroCamera {
 public:
  static constexpr Vec3 usualOffset{0, 4.5f, -3.5f}; // position relative to the hero

  void SetCameraView(float fov) override;
  void SetHDR(bool isHDR);

 protected:
  void OnPinched(float fov) override { htarget = SinkingAt(fov); }
  // Enables zooming, starting from this field of view.
  void AllowZoom(float fov);
  void Follow(const Vec3& point);
  void LookAtHero();
  // Turns the camera to the hero again after zooming has moved it up or down.
  void AimAnew();
  void EaseZoom();
  void Sink();

 private:
  float SinkingAt(float fov) const;

  float htarget = 0, sinkHeight = 0; // metres that the camera has to sink, and has sunk
  float sinkHeightAtTurn = 0; // value of `sinkHeight` when the camera last turned to the hero
  Vec3 firstAngle{0};
};
