#pragma once
#include <vector>

#include "tables/rows/kinds/hero_class.h"
#include "tables/stage_event_type.h"

class CharacterManager;
struct CharacterStatus;

// A team that needs no server. Sets the data that the server's answer to a stage's start would set, and
// creates the team.
struct TrainingTeam {
  // Replaces the present team. Wait a frame before showing the heroes.
  CharacterManager& Create() const;
  // Returns a hero with a skill on each button.
  CharacterStatus Record(E_CHARACTER heroClass) const;

  std::vector<E_CHARACTER> heroes; // the first one is the leader
  E_StageEventType stageType = E_StageEventType::ORDEAL;
  std::vector<E_CHARACTER> rivals{}; // at most one in a guild war
  int level = 1, jobStep = 1;
  int skillGrade = 1; // grade of the skills on the buttons
};
