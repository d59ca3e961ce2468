#pragma once
#include "engine/scene/object.h"

class ProgressBar;

// The life bar over a unit. Follows the unit on the screen.
class UI_Hpbar : public Component {
 public:
  static void Describe(Kind<UI_Hpbar>& kind);
  void OnCreate() override;
  void OnLateFrame() override;
  void OnDisable() override { targetPos = {}; }

  void SetTargetPos(Ref<SceneObject> target) { targetPos = target; }
  // If false, the bar doesn't follow its unit, and the caller has to place it.
  void UseThisUpdatePosition(bool isUse) { useThisUpdate = isUse; }
  void ResetHP() { RecoveryHP(1, 1); }
  // Never raises the bar, because hits may be reported out of order.
  void SetHp(int hp, int hpMax);
  void RecoveryHP(int hp, int hpMax);

  Ref<ProgressBar> hpBar;
  Ref<SceneObject> targetPos;
  bool useThisUpdate = true;
};
