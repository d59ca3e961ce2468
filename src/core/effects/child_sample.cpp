/*
 * Registers a component whose described data is a list of object references.
 */
#include "core/effects/child_sample.h"

COMPONENT(ChildSample);

void ChildSample::Describe(Kind<ChildSample>& kind) {
  kind.Member("lst_childSample", &ChildSample::lst_childSample);
}
