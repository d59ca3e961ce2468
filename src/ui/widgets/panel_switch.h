#pragma once
#include <functional>
#include <vector>

#include "engine/scene/kind.h"

// Shows each panel of a window while its condition is true, and hides it otherwise. Put it on an object that
// is always shown, so that it can also show panels that are hidden in the template.
//   panels.ShowWhile(*createPanel, [this] { return clickedPanel == MyGuild && !hasGuild; });
class PanelSwitch : public Component {
 public:
  static void Describe(Kind<PanelSwitch>&) {}
  void OnFrame() override;

  // Replaces the panel's former condition, and applies the new one at once.
  void ShowWhile(SceneObject& panel, std::function<bool()> holds);

 private:
  struct Rule {
    Ref<SceneObject> panel;
    std::function<bool()> holds;
  };
  std::vector<Rule> rules;
};
