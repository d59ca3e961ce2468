#pragma once
#include "engine/scene/layer_mask.h"
#include "engine/scene/object.h"

// Size in pixels of the picture that cameras draw.
glm::ivec2 ScreenSize();
void SetScreenSize(glm::ivec2 pixels);

// Parts of the picture that a camera clears before it draws. A sky fades from the background colour at the
// top to the fog's colour.
NAMED_ENUM(ClearMode, int, Color, Depth, Nothing, Sky)

// Looks along its object's forward axis. Points on the screen are in pixels from the bottom left. Their z is
// the distance along the view; it is negative behind the camera.
class Camera : public Component {
 public:
  static void Describe(Kind<Camera>& kind);
  // Returns the camera whose object has the tag MainCamera, or null.
  static Ref<Camera> Main();
  // Returns all active cameras in the order in which they draw.
  static std::vector<Ref<Camera>> All();

  Vec3 ToScreen(const Vec3& world) const;
  Vec3 FromScreen(const Vec3& screen) const;
  // ToViewport and FromViewport use fractions of the screen, 0 to 1, instead of pixels.
  Vec3 ToViewport(const Vec3& world) const;
  Vec3 FromViewport(const Vec3& viewport) const;
  Mat4 View() const;
  Mat4 Projection() const;

  void OnEnable() override;
  void OnDisable() override;

  LayerMask layers = LayerMask::All();
  int order = 0; // cameras with a higher order draw over the others
  ClearMode clear = ClearMode::Color;
  Color background{0.1f, 0.12f, 0.16f, 1};
  float fieldOfView = 60; // vertical angle in degrees
  float nearest = 0.1f, farthest = 1000;
  float halfHeight = 0; // above 0: the camera has no perspective, and sees this height above its middle
  bool highRange = true; // allows effects to use a high range of brightness
};

// Camera that also draws widgets, without perspective and regardless of their depth in the world. Passes
// touches to the widgets.
class InterfaceCamera : public Camera {
 public:
  static void Describe(Kind<InterfaceCamera>& kind);
  InterfaceCamera();
  // Returns the camera that draws the object, or would draw it if it were shown. Returns null
  // if no camera does.
  static Ref<InterfaceCamera> Of(const SceneObject& object);

  LayerMask touches = LayerMask::All();
};
