#pragma once
#include "app/showrooms/training_team.h"
#include "combat/team/character_manager.h"
#include "core/settings/game_option.h"
#include "engine/scene/assets.h"
#include "kit/hero_game.h"
#include "stage/run/main.h"

// Heroes who are created by the team's manager.
class TeamGame : public HeroGame {
 public:
  using enum E_CHARACTER;

  TeamGame() {
    NewObject("GameOption").Add<GameOption>().isActionCamera = false;
    LoadTemplate("Prefabs/DontDestroy/EventSystem")->Copy();
  }

  // The heroes exist, but are hidden.
  static CharacterManager& Field(const TrainingTeam& lineUp) {
    CharacterManager& team = lineUp.Create();
    Frame();
    return team;
  }
  // The first hero stands idle, and the player controls him.
  static CharacterManager& Enter(const TrainingTeam& lineUp) {
    CharacterManager& team = Field(lineUp);
    team.ActiveCharacter();
    team.SetMainCharacterControll(false);
    Frame(3);
    return team;
  }
  static PlayerUnitController2& Member(E_CHARACTER heroClass) {
    return *CharacterManager::dic_characters
                .at(CharacterManager::KeyOf("Trainee", static_cast<int>(heroClass)))
                ->Get<PlayerUnitController2>();
  }
};
