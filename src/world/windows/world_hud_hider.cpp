#include "engine/widgets/widget.h"
#include "world/windows/ui_world_map.h"

// While it is shown, the HUD of town and field isn't. That goes on below: cool-downs run on it.
class WorldHudHider : public Component {
 public:
  static void Describe(Kind<WorldHudHider>&) {}
  void OnEnable() override { ShowHud(false); }
  void OnDisable() override { ShowHud(true); }

 private:
  static void ShowHud(bool shown) {
    if (UI_WorldMap::instance) UI_WorldMap::instance->Object().Get<Panel>()->SetAlpha(shown ? 1 : 0);
  }
};

COMPONENT(WorldHudHider);
