/*
 * Sets the prompt of a two-step skill lesson as soon as it is created: the text for holding a
 * skill or, if the first skill button isn't manual, the text for tapping it.
 */
#include "hud/ui_use_skill_tutorial.h"

#include "engine/widgets/label.h"
#include "hud/ui_buttons.h"
#include "tables/local_text.h"

COMPONENT(UI_UseSkillTutorial);

void UI_UseSkillTutorial::Describe(Kind<UI_UseSkillTutorial>& kind) {
  kind.Widget("0/ButtonBox/txt_ButtonBox", &UI_UseSkillTutorial::pressLabel);
}

void UI_UseSkillTutorial::OnCreate() {
  instance = *this;
  pressLabel->SetText(Text("IDS_Tutorial_Skill_08_KW"));
  // Holding a skill that is automatic already would make it manual.
  if (!UI_Buttons::instance || UI_Buttons::instance->IsManualSkillButton(E_BUTTONS::SKILL1)) return;
  // Must be set before the call, because ShowNextStep reads the step and doesn't advance it.
  tutorialstep = STEP_CLICK;
  ShowNextStep();
}

void UI_UseSkillTutorial::ShowNextStep() {
  if (tutorialstep == STEP_CLICK) pressLabel->SetText(Text("IDS_Tutorial_Notice_11_KW"));
}
