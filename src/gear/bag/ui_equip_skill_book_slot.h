#pragma once
#include <memory>

#include "engine/scene/kind.h"

class UI_ItemObjectSlot;
struct SecretBook;

// Slot that shows a skill's book. A touch lists the books for the skill, if the hero's level allows it.
class UI_EquipSkillBookSlot : public Component {
 public:
  static void Describe(Kind<UI_EquipSkillBookSlot>& kind);

  void InitSlot(std::int32_t skill, std::int32_t unlockLevel, std::shared_ptr<SecretBook> data, bool isEquip);
  void OnClick_Slot();

 private:
  Ref<SceneObject> itemParent;
  Ref<UI_ItemObjectSlot> slot;
  std::int32_t skillId = 0, requiredLevel = 0;
  std::shared_ptr<SecretBook> equipData;
};
