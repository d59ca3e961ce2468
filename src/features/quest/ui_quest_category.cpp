/*
 * Holds only the COMPONENT entry of UI_QuestCategory, whose methods are empty inline bodies.
 */
#include "features/quest/ui_quest_category.h"

COMPONENT(UI_QuestCategory);
