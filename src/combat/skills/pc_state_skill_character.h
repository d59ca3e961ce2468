#pragma once
#include "combat/heroes/skill_clip_events.h"
#include "combat/heroes/states/pc_abstract_state.h"

// Plays a skill by its table rows.
// Not built yet.
class PC_State_Skill_Character : public PC_AbstractState, public SkillClipEvents {
 public:
  E_PC_State skillState = E_PC_State::NONE; // of its family
};
