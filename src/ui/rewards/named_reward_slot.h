#pragma once
#include <string_view>

#include "engine/scene/kind.h"

class Label;
class Sprite;

// Shows a reward. A touch opens a bubble with its name, and the next touch on any reward closes the bubble.
// Include UI/Parts/NamedReward.
class NamedRewardSlot : public Component {
 public:
  static void Describe(Kind<NamedRewardSlot>& kind);
  void OnStart() override { EnableTouchInfo(false); }

  // `icon` and `background` are paths of sprites. Without an amount, no number is shown.
  void Show(std::string_view icon, std::string_view background, std::string_view name, int amount = 0);
  // Empties the slot. An empty slot ignores touches.
  void Clear();
  void EnableTouchInfo(bool isEnable);
  void OnClick_TouchInfo();

 private:
  static inline Ref<NamedRewardSlot> open;

  Ref<Sprite> bg, icon;
  Ref<SceneObject> infoObject;
  Ref<Label> itemNameLabel, itemAmountLabel;
  bool isUseSlot = false;
};
