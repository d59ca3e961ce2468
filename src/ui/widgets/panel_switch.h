#pragma once
#include <functional>
#include <vector>

#include "engine/scene/kind.h"

// Shows each panel of a window while its state holds, and hides it otherwise. It sits on what is always
// shown, so that a panel which is hidden in the layout comes to life the first time that it is needed.
//   panels.ShowWhile(*createPanel, [this] { return clickedPanel == MyGuild && !hasGuild; });
class PanelSwitch : public Component {
 public:
  static void Describe(Kind<PanelSwitch>&) {}
  void OnFrame() override;

  // In the place of the rule that the panel had; it holds from this call on.
  void ShowWhile(SceneObject& panel, std::function<bool()> holds);

 private:
  struct Rule {
    Ref<SceneObject> panel;
    std::function<bool()> holds;
  };
  std::vector<Rule> rules;
};
