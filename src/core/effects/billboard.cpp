/*
 * Derives a rotation from the line between the main camera and the object, and gives the object
 * the angles of the chosen axis.
 */
#include "engine/drawing/camera.h"

namespace {

// Turns its object towards the camera, about one axis or all.
class Billboard1 : public Component {
 public:
  NAMED_MEMBER_ENUM(eAxis, int, X, Y, Z, XYZ)

  static void Describe(Kind<Billboard1>& kind) { kind.Member("axis", &Billboard1::axis); }

  void OnLateFrame() override {
    const auto camera = Camera::Main();
    if (!camera) return;
    const Quat look = LookRotation(Object().Position() - camera->Object().Position(), prevLook);
    if (look == prevLook) return;
    prevLook = look;
    const Vec3 angles = ToEuler(look);
    // Axes that are not chosen are set to 0 and lose their earlier angle: with Y, angles of (10,
    // 30, 5) become (0, 30, 0).
    Object().SetEuler({axis == eAxis::X || axis == eAxis::XYZ ? angles.x : 0,
                       axis == eAxis::Y || axis == eAxis::XYZ ? angles.y : 0,
                       axis == eAxis::Z || axis == eAxis::XYZ ? angles.z : 0});
  }

 private:
  eAxis axis = eAxis::X;
  Quat prevLook = noRotation;
};

COMPONENT(Billboard1);

} // namespace
