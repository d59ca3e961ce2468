#pragma once
#include "engine/scene/kind.h"

class Button;
class Label;
class Sprite;

// A slot of the action pad in the window that edits it.
class UI_SkillSettingBtn : public Component {
 public:
  static void Describe(Kind<UI_SkillSettingBtn>& kind);

  // `skillId` 0 means an empty slot. The slot is locked until the hero has reached `unlockLevel`.
  void SetBtnInfo(int slotIndex, std::int32_t skillId, int unlockLevel);

 private:
  Ref<Sprite> spriteIcon;
  Ref<Label> labelSkillNumber, labelLock, labelSkillName;
  Ref<SceneObject> objectLock;
  Ref<Button> button;
};
