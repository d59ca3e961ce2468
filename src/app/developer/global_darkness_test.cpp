#include "engine/drawing/material.h"
#include "engine/scene/object.h"

namespace {

// Buttons that switch the light of the world off and on.
class GlobalDarknessTest : public Component {
 public:
  static void Describe(Kind<GlobalDarknessTest>& kind) {
    kind.Operation("SetDarkness", &GlobalDarknessTest::SetDarkness);
  }
  void OnDestroy() override { SetDarkness(0); }

 private:
  void SetDarkness(float darkness) { SharedMaterial().numbers["_GlobalDarkness"] = darkness; }
};

COMPONENT(GlobalDarknessTest);

} // namespace
