#include "engine/scene/scene.h"
#include "engine/widgets/widget.h"
#include "world/windows/ui_world_map.h"

// Makes the HUD of towns and fields invisible while an object with this component is shown. The HUD stays
// active, because cool-downs run on it.
class WorldHudHider : public Component {
 public:
  static void Describe(Kind<WorldHudHider>&) {}
  void OnEnable() override { ShowHud(false); }
  void OnDisable() override { ShowHud(!FindInScene<WorldHudHider>()); }

 private:
  static void ShowHud(bool shown) {
    if (UI_WorldMap::instance) UI_WorldMap::instance->Object().Get<Panel>()->SetAlpha(shown ? 1 : 0);
  }
};

COMPONENT(WorldHudHider);
