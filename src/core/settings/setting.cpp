/*
 * Lets a template fill the values, and destroys any Setting that isn't the shared instance.
 */
#include "core/settings/setting.h"

COMPONENT(Setting);

void Setting::Describe(Kind<Setting>& kind) {
  kind.Member("muteMusic", &Setting::muteMusic);
  kind.Member("swapCoolTime", &Setting::swapCoolTime);
}

void Setting::OnCreate() {
  if (&instance() != this) Object().Destroy();
}
