#pragma once
#include "engine/scene/object.h"

class ProgressBar;

// The life bar over a unit, which it follows on the screen.
class UI_Hpbar : public Component {
 public:
  static void Describe(Kind<UI_Hpbar>& kind);
  void OnCreate() override;
  void OnLateFrame() override;
  void OnDisable() override { targetPos = {}; }

  void SetTargetPos(Ref<SceneObject> target) { targetPos = target; }
  // Without it, who shows the bar also places it.
  void UseThisUpdatePosition(bool _isUse) { useThisUpdate = _isUse; }
  void ResetHP() { RecoveryHP(1, 1); }
  // Only ever lowers the bar, as hits may be told out of order.
  void SetHp(int hp, int hpMax);
  void RecoveryHP(int hp, int hpMax);

  Ref<ProgressBar> hpBar;
  Ref<SceneObject> targetPos;
  bool useThisUpdate = true;
};
