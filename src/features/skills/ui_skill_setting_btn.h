#pragma once
#include "engine/scene/kind.h"

class Button;
class Label;
class Sprite;

// A slot of the action pad in the editor of its skills.
class UI_SkillSettingBtn : public Component {
 public:
  static void Describe(Kind<UI_SkillSettingBtn>& kind);

  // 0 for an empty one. It is locked until the hero has reached that level.
  void SetBtnInfo(int slotIndex, std::int32_t skillId, int unlockLevel);

 private:
  Ref<Sprite> spriteIcon;
  Ref<Label> labelSkillNumber, labelLock, labelSkillName;
  Ref<SceneObject> objectLock;
  Ref<Button> button;
};
