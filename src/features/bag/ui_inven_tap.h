#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/kind.h"

class Button;

// A strip of tabs: buttons whose children "Background", "TapLight_All" and "LB_text" show which one is
// chosen. A tab may lack any of those.
class UI_InvenTap : public Component {
 public:
  static void Describe(Kind<UI_InvenTap>& kind);
  void OnCreate() override { InitObjectLink(); }

  // The sprites of a chosen tab and of the others, for all tabs or for one.
  void InitTab(std::string_view onSprite, std::string_view offSprite);

  void SetInvenTab(int index); // chooses it
  void SetActiveTabLabel(int index); // only this tab says its name
  void SetTabLabel(int index, std::string_view text);
  void SetNewMark(int index, bool isNew);
  void SetShowTap(int index, bool isShow);
  // Shows the tabs of equipment (0) or of costumes (1). Strips that don't list the categories of items stay.
  void TabUIViewSetting(int type);

 private:
  struct SpriteNames {
    std::string on, off;
  };

  void InitObjectLink();
  bool ListsCategories() const;
  void SetTabImage(std::size_t index, bool isOn);

  std::vector<Ref<Button>> arrBtnInvenTab;
  std::vector<Ref<SceneObject>> arrNewMark;
  std::vector<SpriteNames> spriteNames;
  bool isInit = false;
};
