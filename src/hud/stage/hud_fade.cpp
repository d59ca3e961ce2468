/*
 * Fades a set of HUD objects over half a second. EventStartDirection records the alpha of the
 * topmost widgets and switches touch areas off, OnFrame scales the alphas down, and Stop puts both
 * back, whether the fade ran out or was cut short.
 */
#include "hud/stage/hud_fade.h"

#include "engine/base/game_time.h"
#include "engine/widgets/touch_area.h"
#include "engine/widgets/widget.h"

COMPONENT(UI_ResultDirection);
COMPONENT(UI_ResultDirection_mmo);

namespace {

constexpr float direction_time = 0.5f; // seconds

// Collects the topmost widgets. All widgets below them follow their alpha.
void CollectTopmost(const SceneObject& object, std::vector<Ref<InterfacePart>>& found) {
  if (const auto part = object.Get<InterfacePart>()) return found.push_back(part);
  for (const Ref<SceneObject>& child : object.Children()) CollectTopmost(*child, found);
}

} // namespace

void HudFade::EventStartDirection(std::span<const Ref<SceneObject>> parts) {
  // Must come first: it restores the alphas of a running fade, which would otherwise be recorded
  // half faded.
  Stop();
  for (const Ref<SceneObject>& object : parts) {
    if (!object || !object->Active()) continue;
    fading.push_back(object);
    std::vector<Ref<InterfacePart>> topmost;
    CollectTopmost(*object, topmost);
    for (const Ref<InterfacePart>& part : topmost) shades.push_back({part, part->Alpha()});
    for (const Ref<TouchArea>& area : object->GetAllBelow<TouchArea>()) {
      // Areas that are already off aren't recorded, so Stop doesn't switch them on.
      if (!area->Enabled()) continue;
      area->SetEnabled(false);
      resting.push_back(area);
    }
  }
  remainTime = direction_time;
}

void HudFade::OnFrame() {
  if (remainTime <= 0) return;
  remainTime -= Time().delta;
  if (remainTime > 0) {
    for (const auto& [part, alpha] : shades) {
      // With 0.25 s left, a widget that began at 0.8 gets 0.4.
      if (part) part->SetAlpha(alpha * remainTime / direction_time);
    }
    return;
  }
  // Stop clears the list, so hiding needs a copy. Stop runs first so that the objects have their
  // own alpha when they are shown again.
  const std::vector<Ref<SceneObject>> faded = fading;
  Stop();
  for (const Ref<SceneObject>& object : faded) {
    if (object) object->SetActive(false);
  }
}

void HudFade::Stop() {
  remainTime = 0;
  fading.clear();
  for (const auto& [part, alpha] : std::exchange(shades, {})) {
    if (part) part->SetAlpha(alpha);
  }
  for (const Ref<TouchArea>& area : std::exchange(resting, {})) {
    if (area) area->SetEnabled(true);
  }
}
