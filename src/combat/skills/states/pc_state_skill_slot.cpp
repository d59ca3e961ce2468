/*
 * Passes the calls for a skill button's state on to the component that runs the skill in its slot.
 * Prepare looks up the normal and the special skill, ActivateState chooses between them, and the
 * later calls go to the chosen one. DeactivateState switches back to the normal skill and ends the
 * cut-in of a special one.
 */
#include "combat/skills/states/pc_state_skill_slot.h"

#include "combat/cameras/spacial_direct_camera.h"
#include "combat/fight_director.h"
#include "combat/skills/special_camera.h"

namespace {

// All five states share one class, so each object has to find out its own slot in Prepare.
const HeroState slots[] = {{E_PC_State::SKILL_A, KindOf<PC_State_Skill_Slot>},
                           {E_PC_State::SKILL_B, KindOf<PC_State_Skill_Slot>},
                           {E_PC_State::SKILL_C, KindOf<PC_State_Skill_Slot>},
                           {E_PC_State::SKILL_D, KindOf<PC_State_Skill_Slot>},
                           {E_PC_State::SKILL_E, KindOf<PC_State_Skill_Slot>}};

} // namespace

// Finds or creates everything that the state still lacks.
void PC_State_Skill_Slot::Prepare() {
  if (!con || !con->unitData) return;
  const auto isThis = [this](E_PC_State state) { return stateMgr->GetState(state).Get() == this; };
  // The position in slotStates is the slot's number, so the third entry gives 2.
  slotNumber = static_cast<int>(std::ranges::find_if(slotStates, isThis) - std::begin(slotStates));
  // An id below 1 marks an empty slot. Slot 0 is not checked.
  if (slotNumber > 0 && unitData().skill_ID.at(slotNumber) < 1) return;
  const std::int32_t learned = unitData().skill_ID[slotNumber];
  // ActivateState runs this again, so a skill that was exchanged since the last use is looked up
  // anew.
  if (!normalSkill || normalSkillId != learned) normalSkill = StateOf(normalSkillId = learned);
  if (!specialSkill) specialSkill = StateOf(specialSkillId = unitData().special_skillID[slotNumber]);
  // Don't replace a special skill while it runs, because it still has to get its own
  // DeactivateState.
  if (!isSpecial) skill = normalSkill;
  if (con->isUseDirect_SpecialSkill) SetSpecialCamera(specialSkillId);
}

Ref<PC_AbstractState> PC_State_Skill_Slot::StateOf(std::int32_t skillId) const {
  return stateMgr->GetSkillComponent(skillId);
}

void PC_State_Skill_Slot::ActivateState() {
  Prepare();
  if (unitData().GetUserSpecialSkill(slotNumber)) {
    isSpecial = true;
    skill = specialSkill;
    // The charge is spent at the start, so a full gauge gives one special skill even if that is
    // broken off.
    unitData().ClearSpecialSkillCharge(slotNumber);
  }
  // Set the id before the skill starts, so that it can already be read from the unit data then.
  unitData().currentUseSkillID = isSpecial ? specialSkillId : normalSkillId;
  if (skill) skill->ActivateState(unitData().currentUseSkillID);
}

void PC_State_Skill_Slot::DeactivateState() {
  unitData().currentUseSkillID = 0;
  if (skill) skill->DeactivateState();
  // A normal skill ends here. The steps below undo what just a special skill can have changed.
  if (!std::exchange(isSpecial, false)) return;
  skill = normalSkill;
  // Leave other slow motion alone, such as that for the death of a boss.
  if (Time().scale == std::exchange(slowedTo, 1)) Time().scale = 1;
  ShowCutIn(false);
}

void PC_State_Skill_Slot::UpdateCustom() {
  if (skill) return skill->UpdateCustom();
  // No component runs this skill, so leave the state at once instead of staying in it without an
  // end.
  SetState(E_PC_State::IDLE);
}

void PC_State_Skill_Slot::StateHit(const Hit_Data& hitData) {
  if (skill) skill->StateHit(hitData);
}

void PC_State_Skill_Slot::StateOnTriggerEnter(Collider& other) {
  if (skill) skill->StateOnTriggerEnter(other);
}

void PC_State_Skill_Slot::AI_ActivateState() {
  if (skill) skill->AI_ActivateState();
}

void PC_State_Skill_Slot::AI_DeactivateState() {
  if (skill) skill->AI_DeactivateState();
}

void PC_State_Skill_Slot::AI_UpdateCustom() {
  if (skill) skill->AI_UpdateCustom();
}

void PC_State_Skill_Slot::SetSpecialCamera(std::int32_t skillId) {
  // The camera is made once and then used again for each cut-in.
  if (!specialCameraSc) specialCameraSc = MakeSpecialCamera(skillId, Object());
}

void PC_State_Skill_Slot::AcitveSpecialCamera() {
  if (isSpecial) ShowCutIn(true);
}

void PC_State_Skill_Slot::ShowCutIn(bool show) const {
  // ActiveCharacter turns this flag off for the partner in a story, so his special skills leave
  // the camera and the cutscene flag alone.
  if (!con->isUseDirect_SpecialSkill) return;
  if (specialCameraSc) show ? specialCameraSc->ShowCamera() : specialCameraSc->EndCamera();
  if (FightDirector::instance) FightDirector::instance->activate_cutscene = show;
}
