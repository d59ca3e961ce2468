#pragma once
#include <memory>

#include "engine/scene/kind.h"

class DimButton;
class Label;
struct NickTitleInfo;

// Row with a title, and the button that puts it on or takes it off.
class UI_NickTitleSlot : public Component {
 public:
  static void Describe(Kind<UI_NickTitleSlot>& kind);
  void OnFrame() override { ShowCaption(); }

  void InitData(std::shared_ptr<const NickTitleInfo> data);

  void OnClick();
  void OnClick_Equip();
  void OnClick_UnEquip();

 private:
  bool RunsOut() const;
  bool CanWear() const;
  void ShowCaption();

  Ref<DimButton> equipButton;
  Ref<SceneObject> unEquipButton, equipObject, selectObject;
  Ref<Label> titleNameLabel, getDescLabel, optionDescLabel, equipButtonLabel;
  std::shared_ptr<const NickTitleInfo> slotData;
};
