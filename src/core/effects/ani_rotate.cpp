/*
 * Adds a rotation to the object's current local rotation, once at creation from the start angles
 * and then in each frame from the speed.
 */
#include "engine/base/game_time.h"
#include "engine/scene/object.h"

namespace {

// Spins its object.
class Ani_Rotate : public Component {
 public:
  static void Describe(Kind<Ani_Rotate>& kind) {
    kind.Member("eulerAngles", &Ani_Rotate::eulerAngles);
    kind.Member("StartAngles", &Ani_Rotate::StartAngles);
    kind.Member("randomStartX", &Ani_Rotate::randomStartX);
    kind.Member("randomStartY", &Ani_Rotate::randomStartY);
    kind.Member("randomStartZ", &Ani_Rotate::randomStartZ);
  }

  void OnCreate() override {
    // The random part is added to the given start angle: 30 can become anything from 30 to 390.
    if (randomStartX) StartAngles.x += Random(0.0f, 360.0f);
    if (randomStartY) StartAngles.y += Random(0.0f, 360.0f);
    if (randomStartZ) StartAngles.z += Random(0.0f, 360.0f);
    Turn(StartAngles);
  }
  // At 90 degrees a second, a frame of 0.02 seconds turns the object by 1.8 degrees.
  void OnFrame() override { Turn(eulerAngles * Time().delta); }

 private:
  void Turn(const Vec3& degrees) { Object().SetLocalRotation(Object().LocalRotation() * FromEuler(degrees)); }

  Vec3 eulerAngles{0}; // degrees in a second
  Vec3 StartAngles{0};
  bool randomStartX = false, randomStartY = false, randomStartZ = false; // starts at a random angle
};

COMPONENT(Ani_Rotate);

} // namespace
