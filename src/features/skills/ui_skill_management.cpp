/*
 * Registers the window of the hero's skills as a component.
 */
#include "features/skills/ui_skill_management.h"

COMPONENT(UI_SkillManagement);
