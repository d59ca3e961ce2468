/*
 * Holds only the COMPONENT entry of UI_QuestGrade_PopUp, whose methods are empty inline bodies.
 */
#include "features/quest/ui_quest_grade_pop_up.h"

COMPONENT(UI_QuestGrade_PopUp);
