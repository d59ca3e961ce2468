#pragma once
#include "engine/scene/kind.h"

class Label;
class UI_PanelChangeOption;
struct TableDataRandomOption;

// Row with an option and its range. The player can mark the option as wanted.
class UI_WantedOption : public Component {
 public:
  static void Describe(Kind<UI_WantedOption>& kind);

  void Show(const TableDataRandomOption& option, Ref<UI_PanelChangeOption> owner, bool isWanted);
  void OnClick();

 private:
  Ref<Label> statNameLabel, minLabel, maxLabel;
  Ref<SceneObject> checkSprite;
  Ref<UI_PanelChangeOption> panel;
  std::int32_t optionId = 0;
};
