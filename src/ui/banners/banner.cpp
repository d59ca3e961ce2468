#include "ui/banners/banner.h"

#include "engine/widgets/tap_guard.h"
#include "ui/hub/open_windows.h"

void Banner::OnCreate() {
  CommonPopup::OnCreate();
  Object().Get<TapGuard>()->isNeverAsked = true;
}

bool Banner::YieldsToWindows(bool isTaken) {
  const bool isHidden = isTaken || IsAnythingOpen() || (choices && choices->Shown());
  Object().SetLocalScale(Vec3(isHidden ? 0 : 1));
  if (isHidden) Object().Get<TapGuard>()->Begin(); // guards the moment in which the banner comes back
  return isHidden;
}
