/*
 * Registers the panel of skill books as a component, nothing more.
 */
#include "features/skills/ui_panel_skill_book.h"

COMPONENT(UI_PanelSkillBook);
