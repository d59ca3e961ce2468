/*
 * Holds only the COMPONENT entry of UI_QuestEpisode_Step, whose methods are empty inline bodies.
 */
#include "features/quest/ui_quest_episode_step.h"

COMPONENT(UI_QuestEpisode_Step);
