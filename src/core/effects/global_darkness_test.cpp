/*
 * Offers an operation that writes its argument, unclamped, to the number _GlobalDarkness of the
 * shared material.
 */
#include "core/effects/global_darkness_test.h"

#include "engine/drawing/material.h"

COMPONENT(GlobalDarknessTest);

void GlobalDarknessTest::Describe(Kind<GlobalDarknessTest>& kind) {
  kind.Operation("SetDarkness", &GlobalDarknessTest::SetDarkness);
}

void GlobalDarknessTest::SetDarkness(float darkness) {
  SharedMaterial().numbers["_GlobalDarkness"] = darkness;
}
