#pragma once
#include <string_view>

#include "engine/scene/kind.h"

class Label;
class Sprite;

// A reward whose name opens in a bubble when it is touched, and closes with the next touch on any of them.
// Include UI/Parts/NamedReward.
class NamedRewardSlot : public Component {
 public:
  static void Describe(Kind<NamedRewardSlot>& kind);
  void OnStart() override { EnableTouchInfo(false); }

  // Sprites by their paths; without an amount, none is shown.
  void Show(std::string_view icon, std::string_view background, std::string_view name, int amount = 0);
  // An empty one takes no touch.
  void Clear();
  void EnableTouchInfo(bool _isEnable);
  void OnClick_TouchInfo();

 private:
  static inline Ref<NamedRewardSlot> open;

  Ref<Sprite> bg, icon;
  Ref<SceneObject> obj_info;
  Ref<Label> lb_item_name, lb_item_amount;
  bool isUseSlot = false;
};
