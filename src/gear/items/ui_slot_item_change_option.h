#pragma once
#include <string>

#include "engine/scene/kind.h"

class Label;
class Sprite;
class UI_PanelChangeOption;
struct RStatV;

// A line with one random option of an item. In the panel that rerolls options, the player can lock the line
// to keep its option. Elsewhere the line only shows the option.
class UI_SlotItemChangeOption : public Component {
 public:
  static void Describe(Kind<UI_SlotItemChangeOption>& kind);

  void InitSlot(int slotIndex, const RStatV& info, Ref<UI_PanelChangeOption> panel = {});
  // Says that the item can get one more option. In the panel, the line offers to buy it.
  void SetAddOptionText(int slotIndex);
  void InitAddOptionSlot(int slotIndex, Ref<UI_PanelChangeOption> panel);
  void SetDot(std::string_view spriteName);
  // Returns a colour tag for how good the value is, or an empty text if the option isn't random.
  static std::string_view GetRandomOptionColor(int optionType, float value);

  void OnTouch_Lock();

  int optionId = 0; // 0: the line has no option
  int slotIndex = 0;
  float optionValue = 0; // nothing reads this
  bool isLock = false; // set by the panel for each item

 private:
  void SetOptionText(const RStatV& info);
  void ShowHint(int index);
  void ShowLock();

  Ref<Sprite> numberIcon, lockIcon, unlockIcon;
  Ref<Label> optionLabel;
  Ref<UI_PanelChangeOption> changeOptionPanel;
  std::string text; // names the option, with colour tags
  bool offersOption = false;
};
