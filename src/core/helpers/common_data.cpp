/*
 * Registers two members by name and keeps a single CommonData: an object that fails to become the
 * lasting instance removes itself.
 */
#include "core/helpers/common_data.h"

#include "core/helpers/lasting_instance.h"

COMPONENT(CommonData);

void CommonData::Describe(Kind<CommonData>& kind) {
  kind.Member("tower_of_ordeal_test", &CommonData::tower_of_ordeal_test);
  kind.Member("tower_of_ordeal_curr_floor", &CommonData::tower_of_ordeal_curr_floor);
}

void CommonData::OnCreate() {
  if (!BecomeLastingInstance(*this, instance)) Remove();
}
