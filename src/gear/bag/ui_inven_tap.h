#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/kind.h"

class Button;

// A strip of tabs. Each tab is a button; its children "Background", "TapLight_All" and "LB_text" show whether
// it is chosen. All of these children are optional.
class UI_InvenTap : public Component {
 public:
  static void Describe(Kind<UI_InvenTap>& kind);
  void OnCreate() override { SetUpOnce(); }

  // Sets the sprites of chosen and other tabs.
  void InitTab(std::string_view onSprite, std::string_view offSprite);

  void SetInvenTab(int index); // chooses the tab
  void SetActiveTabLabel(int index); // shows only this tab's name
  void SetTabLabel(int index, std::string_view text);
  void SetNewMark(int index, bool isNew);
  void SetShowTap(int index, bool isShow);
  // Shows the tabs of equipment (0) or of costumes (1). Does nothing if the strip doesn't list item
  // categories.
  void TabUIViewSetting(int type);

 private:
  struct SpriteNames {
    std::string on, off;
  };

  void SetUpOnce();
  bool ListsCategories() const;
  void SetTabImage(std::size_t index, bool isOn);

  std::vector<Ref<Button>> arrBtnInvenTab;
  std::vector<Ref<SceneObject>> arrNewMark;
  std::vector<SpriteNames> spriteNames;
  bool isInit = false;
};
