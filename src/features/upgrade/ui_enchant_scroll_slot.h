#pragma once
#include "engine/scene/kind.h"

class Label;
class Sprite;

// One of the scrolls that enchanting uses up. The player may spare all but the first.
class UI_EnchantScrollSlot : public Component {
 public:
  static void Describe(Kind<UI_EnchantScrollSlot>& kind);

  // An id of 0 hides the slot.
  void SetSlot(std::int32_t scroll, bool isMain, bool canChange);
  // By rule, unless the player has chosen otherwise.
  void SetRule(bool isSpared);
  void ForgetChoice();
  void ShowEffect(bool shown);

  std::int32_t Scroll() const { return item_id; }
  int Held() const;
  bool IsUsed() const;

  void OnClick_SetUse();
  void OnClick_SetNotUse();
  void OnClick_Change();

 private:
  void Choose(bool uses);
  void ShowLook();

  Ref<Sprite> icon_enchant_scroll;
  Ref<Label> lb_item_name, lb_item_amount, use, state;
  Ref<SceneObject> btn_dimmed, btn_not_use, btn_change, effect;
  std::int32_t item_id = 0;
  bool isMain = false, isSpared = false;
  std::optional<bool> choice; // of the player
};
