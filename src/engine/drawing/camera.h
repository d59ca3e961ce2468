#pragma once
#include "engine/scene/layer_mask.h"
#include "engine/scene/object.h"

// What is drawn on, in pixels.
glm::ivec2 ScreenSize();
void SetScreenSize(glm::ivec2 pixels);

// What a camera wipes before it draws; a sky goes from the background colour down to that of the fog.
NAMED_ENUM(ClearMode, int, Color, Depth, Nothing, Sky)

// Looks along its object's forward axis. Points on the screen are in pixels from the bottom left; their z is
// the distance along the view, below 0 for what stands behind it.
class Camera : public Component {
 public:
  static void Describe(Kind<Camera>& kind);
  // The one on an object tagged MainCamera; none when there isn't any.
  static Ref<Camera> Main();
  // All that draw, in their order.
  static std::vector<Ref<Camera>> All();

  Vec3 ToScreen(const Vec3& world) const;
  Vec3 FromScreen(const Vec3& screen) const;
  // The same in parts of the screen, 0 to 1.
  Vec3 ToViewport(const Vec3& world) const;
  Vec3 FromViewport(const Vec3& viewport) const;
  Mat4 View() const;
  Mat4 Projection() const;

  void OnEnable() override;
  void OnDisable() override;

  LayerMask layers = LayerMask::All();
  int order = 0; // those with a higher one draw over the others
  ClearMode clear = ClearMode::Color;
  Color background{0.1f, 0.12f, 0.16f, 1};
  float fieldOfView = 60; // from bottom to top, in degrees
  float nearest = 0.1f, farthest = 1000;
  float halfHeight = 0; // above 0 it looks in parallel, and sees this much above its middle
  bool highRange = true; // of brightness, for effects that make more of it
};

// Draws widgets too, without perspective and whatever their depth in the world, and passes touches to them.
class InterfaceCamera : public Camera {
 public:
  static void Describe(Kind<InterfaceCamera>& kind);
  InterfaceCamera();
  // The one that draws the object, or that would if it were shown; none when no camera does.
  static Ref<InterfaceCamera> Of(const SceneObject& object);

  LayerMask touches = LayerMask::All();
};
