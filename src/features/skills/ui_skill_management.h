#pragma once
#include "engine/scene/object.h"

struct Receive_Inven_SkillBook_EquipItem;
struct Receive_Inven_SkillBook_SellItem;
struct Receive_Inven_SkillBook_UnEquipItem;

enum class SKILLTAB : std::int32_t { Active, Passive };

// The window of the hero's skills.
// Not built yet.
class UI_SkillManagement : public Component {
 public:
  static inline Ref<UI_SkillManagement> instance;

  static void Describe(Kind<UI_SkillManagement>&) {}
  void OnCreate() override { instance = *this; }

  bool Initialize() { return true; }
  void OpenSkillManagement(SKILLTAB /*tab*/) {}
  void CloseSkillManagement() {}
  void TopInfoSetting() {}

  bool IsSkillManagement = false; // it shows
  void Complete_ImproveSkill() {}
  void Complete_ImproveRune() {}
  void Complete_ResetAllSkill() {}
  void Complete_ResetPartSkill() {}
  void Complete_BuyPoint() {}
  void Complete_EquipSkills() {}
  void OnSkillSetChanged() {}
  void Complete_EquipSkillSecretBook_MMO(const Receive_Inven_SkillBook_EquipItem&) {}
  void Complete_UnEquipSkillSecretBook_MMO(const Receive_Inven_SkillBook_UnEquipItem&) {}
  void Complete_SellSkillSecretBook_MMO(const Receive_Inven_SkillBook_SellItem&) {}
};
