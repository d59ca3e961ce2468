#include "core/effects/ani_rotate.h"

#include "engine/base/game_time.h"

COMPONENT(Ani_Rotate);

void Ani_Rotate::Describe(Kind<Ani_Rotate>& kind) {
  kind.Member("eulerAngles", &Ani_Rotate::eulerAngles);
  kind.Member("StartAngles", &Ani_Rotate::StartAngles);
  kind.Member("randomStartX", &Ani_Rotate::randomStartX);
  kind.Member("randomStartY", &Ani_Rotate::randomStartY);
  kind.Member("randomStartZ", &Ani_Rotate::randomStartZ);
}

void Ani_Rotate::OnCreate() {
  if (randomStartX) StartAngles.x += Random(0.0f, 360.0f);
  if (randomStartY) StartAngles.y += Random(0.0f, 360.0f);
  if (randomStartZ) StartAngles.z += Random(0.0f, 360.0f);
  Turn(StartAngles);
}

void Ani_Rotate::OnFrame() {
  Turn(eulerAngles * Time().delta);
}

void Ani_Rotate::Turn(const Vec3& degrees) {
  Object().SetLocalRotation(Object().LocalRotation() * FromEuler(degrees));
}
