#pragma once
#include "combat/heroes/states/pc_abstract_state.h"

class SpacialDirectCamera;

// The state of a skill button. Runs the skill in that slot, or once its special skill if the gauge is full.
class PC_State_Skill_Slot : public PC_AbstractState {
 public:
  static void Describe(Kind<PC_State_Skill_Slot>&) {}
  void OnStart() override { Prepare(); }

  using PC_AbstractState::ActivateState;
  void ActivateState() override;
  void DeactivateState() override;
  void UpdateCustom() override;
  void StateHit(const Hit_Data& hitData) override;
  void StateOnTriggerEnter(Collider& other) override;
  void AI_ActivateState() override;
  void AI_DeactivateState() override;
  void AI_UpdateCustom() override;

  void AcitveSpecialCamera();

  Ref<PC_AbstractState> skill; // skill that is running
  float slowedTo = 1; // time scale that the cut-in has set; 1: none

 private:
  void Prepare();
  // Returns null if no component runs the skill.
  Ref<PC_AbstractState> StateOf(std::int32_t skillId) const;
  void SetSpecialCamera(std::int32_t skillId);
  void ShowCutIn(bool show) const;

  int slotNumber = 0;
  std::int32_t normalSkillId = 0, specialSkillId = 0;
  Ref<PC_AbstractState> normalSkill, specialSkill;
  bool isSpecial = false;
  Ref<SpacialDirectCamera> specialCameraSc;
};
