#include "ui/widgets/panel_switch.h"

COMPONENT(PanelSwitch);

void PanelSwitch::ShowWhile(SceneObject& panel, std::function<bool()> holds) {
  std::erase_if(rules, [&panel](const Rule& rule) { return !rule.panel || rule.panel.Get() == &panel; });
  rules.push_back({panel, std::move(holds)});
  OnFrame();
}

void PanelSwitch::OnFrame() {
  // Loop by index, because a panel that is shown may add rules.
  for (std::size_t i = 0; i < rules.size(); ++i) {
    const Ref<SceneObject> panel = rules[i].panel;
    if (panel && panel->Active() != rules[i].holds()) panel->SetActive(!panel->Active());
  }
}
