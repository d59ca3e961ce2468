/*
 * Compares the screen's shape with the design's each frame, so objects and panels follow a change
 * of the screen's size.
 */
#include "ui/widgets/ui_resolution.h"

#include "engine/widgets/widget.h"

COMPONENT(UI_Resolution);
COMPONENT(UI_ResolutionPanel);

namespace {

constexpr Vec2 design{1280, 720};

// A screen of 1600 by 720 gives 1.25, and one of 960 by 720 gives 0.75.
float ScreenRate() {
  const Vec2 screen = InterfaceSize();
  return screen.x / screen.y / (design.x / design.y);
}

} // namespace

void UI_Resolution::Describe(Kind<UI_Resolution>& kind) {
  kind.Member("resolution_type", &UI_Resolution::resolution_type);
}

void UI_Resolution::Init() {
  rate = ScreenRate();
  init = true;
}

float& UI_Resolution::Ready(float& factor) {
  if (!init) Init();
  return factor;
}

void UI_Resolution::OnFrame() {
  using enum ResolutionType;
  Init();
  // On a wide screen, the sides that the type names grow. On a narrow one, the other sides shrink.
  const auto side = [this](ResolutionType type) {
    return resolution_type == type || resolution_type == Entire ? std::max(rate, 1.0f) : std::min(rate, 1.0f);
  };
  // For the type Width, a rate of 1.25 scales by 1.25 and 1, and a rate of 0.75 by 1 and 0.75.
  Object().SetLocalScale({side(Width), side(Height), 1});
}

void UI_ResolutionPanel::OnFrame() {
  // At a rate of 0.75 the height is 720 / 0.75 = 960.
  if (const Ref<Panel> panel = Object().Get<Panel>())
    panel->SetRegion({0, 0}, {design.x, design.y / ScreenRate()});
}
