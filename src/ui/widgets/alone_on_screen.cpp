/*
 * Sets the alpha of lower panels on the same layer to 0, and restores it when disabled.
 */
#include "ui/widgets/alone_on_screen.h"

#include "engine/widgets/widget.h"

COMPONENT(AloneOnScreen);

void AloneOnScreen::OnEnable() {
  const Panel& own = *Object().Get<Panel>();
  const auto hide = [&](Panel& panel) {
    if (Object().IsBelow(panel.Object()) || panel.Object().layer != Object().layer ||
        panel.Depth() >= own.Depth())
      return;
    hidden.emplace_back(panel, panel.Alpha());
    panel.SetAlpha(0);
  };
  for (const Ref<Panel>& top : Panel::TopOnes()) {
    if (top->Object().layer != Object().layer) continue;
    for (const Ref<Panel>& panel : top->Object().GetAllBelow<Panel>()) hide(*panel);
  }
}

void AloneOnScreen::OnDisable() {
  // Taking the list out empties it for the next OnEnable. Panels that no longer exist are skipped.
  for (const auto& [panel, alpha] : std::exchange(hidden, {})) {
    if (panel) panel->SetAlpha(alpha);
  }
}
