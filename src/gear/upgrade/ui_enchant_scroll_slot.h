#pragma once
#include "engine/scene/kind.h"

class Label;
class Sprite;

// Slot for a scroll that enchanting uses up. The player can switch off all scrolls except the main one.
class UI_EnchantScrollSlot : public Component {
 public:
  static void Describe(Kind<UI_EnchantScrollSlot>& kind);

  // Hides the slot if `scroll` is 0.
  void SetSlot(std::int32_t scroll, bool isMain, bool canChange);
  // If `isSpared` is true, the scroll isn't used unless the player chooses it himself.
  void SetRule(bool isSpared);
  void ForgetChoice();
  void ShowEffect(bool shown);

  std::int32_t Scroll() const { return itemId; }
  int Held() const;
  bool IsUsed() const;

  void OnClick_SetUse();
  void OnClick_SetNotUse();
  void OnClick_Change();

 private:
  void Choose(bool uses);
  void ShowLook();

  Ref<Sprite> enchantScrollIcon;
  Ref<Label> itemNameLabel, itemAmountLabel, use, state;
  Ref<SceneObject> dimmedButton, notUseButton, changeButton, effect;
  std::int32_t itemId = 0;
  bool isMain = false, isSpared = false;
  std::optional<bool> choice; // the player's own choice, if he has made one
};
