#include "ui/banners/banner.h"

#include "engine/widgets/tap_guard.h"
#include "ui/hub/open_windows.h"

COMPONENT(HidesBanners);

namespace {

std::vector<Ref<HidesBanners>> questions; // of all scenes; destroyed ones are null

} // namespace

void HidesBanners::OnCreate() {
  std::erase(questions, nullptr);
  questions.push_back(*this);
}

bool HidesBanners::IsAnyShown() {
  return std::ranges::any_of(questions,
                             [](const auto& question) { return question && question->Object().Shown(); });
}

void Banner::OnCreate() {
  CommonPopup::OnCreate();
  Object().Get<TapGuard>()->isNeverAsked = true;
}

bool Banner::YieldsToWindows(bool isTaken) {
  const bool isHidden = isTaken || IsAnythingOpen() || HidesBanners::IsAnyShown();
  Object().SetLocalScale(Vec3(isHidden ? 0 : 1));
  if (isHidden) Object().Get<TapGuard>()->Begin(); // guards the moment in which the banner comes back
  return isHidden;
}
