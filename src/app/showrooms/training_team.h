#pragma once
#include <vector>

#include "tables/rows/kinds/hero_class.h"
#include "tables/stage_event_type.h"

class CharacterManager;
struct CharacterStatus;

// A line-up that needs no server: it leaves what a stage's start reply would, and lets the team be made.
struct TrainingTeam {
  // Takes the place of the team that is there. The heroes can be shown a frame later.
  CharacterManager& Create() const;
  // With a skill on each button.
  CharacterStatus Record(E_CHARACTER heroClass) const;

  std::vector<E_CHARACTER> heroes; // the first leads
  E_StageEventType stageType = E_StageEventType::ORDEAL;
  std::vector<E_CHARACTER> rivals{}; // a guild war has one at most
  int level = 1, jobStep = 1;
  int skillGrade = 1; // of the skills on the buttons
};
