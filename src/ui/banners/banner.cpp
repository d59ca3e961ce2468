#include "ui/banners/banner.h"
#include "ui/hub/open_windows.h"

bool Banner::YieldsToWindows(bool isTaken) {
  const bool isHidden = isTaken || IsAnythingOpen() || (choices && choices->Shown());
  Object().SetLocalScale(Vec3(isHidden ? 0 : 1));
  return isHidden;
}
