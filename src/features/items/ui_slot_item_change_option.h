#pragma once
#include <string>

#include "engine/scene/kind.h"

class Label;
class Sprite;
class UI_PanelChangeOption;
struct RStatV;

// A line with one random option of a piece of equipment. The panel that rolls options anew owns such lines,
// in which the player locks what he wants to keep; anywhere else they are only read.
class UI_SlotItemChangeOption : public Component {
 public:
  static void Describe(Kind<UI_SlotItemChangeOption>& kind);

  void InitSlot(int slotIndex, const RStatV& info, Ref<UI_PanelChangeOption> panel = {});
  // Says that there is room for one more option; the panel's line offers to buy it.
  void SetAddOptionText(int slotIndex);
  void InitAddOptionSlot(int slotIndex, Ref<UI_PanelChangeOption> panel);
  // A colour mark by how good the value is; empty for what is no random option.
  static std::string_view GetRandomOptionColor(int optionType, float value);

  void OnTouch_Lock();

  int optionId = 0; // 0 for a line without an option
  int slotIndex = 0;
  float optionValue = 0;
  bool isLock = false; // the panel sets it anew for each item

 private:
  void SetOptionText(const RStatV& info);
  void ShowHint(int index);
  void ShowLock();

  Ref<Sprite> icon_number, icon_lock, icon_unlock;
  Ref<Label> lb_option;
  Ref<UI_PanelChangeOption> panel_changeOption;
  bool offersOption = false;
};
