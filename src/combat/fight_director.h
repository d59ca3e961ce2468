#pragma once
#include <array>
#include <optional>
#include <string>
#include <vector>

#include "core/helpers/hook.h"
#include "engine/scene/component.h"

class MonsterController;
struct CharacterStatus;

// Interface of the stage for fights. Receives reports of the monsters, and guides heroes on automatic play.
class FightDirector : public Component {
 public:
  static inline Ref<FightDirector> instance; // null outside of stages

  virtual void KillMonster(SceneObject& object) const = 0;
  virtual void SummonMonster(std::int32_t index, int count, MonsterController& con) const = 0;
  virtual void BossRaidActivate() const = 0;
  // Returns true once the last event of the stage has begun.
  virtual bool IsFinishing() const = 0;

  Ref<SceneObject> destMoveTarget, endAreaTarget; // places to which heroes on automatic play walk
  bool isEndArea = false; // heroes on automatic play walk to `endAreaTarget`
  bool isShowEvent = false; // heroes on automatic play stand still
  bool activate_cutscene = false; // also true during the cut-in of a special skill; nothing reads this
};

// The functions below are defined in src/stage and src/stage/arena.

namespace CommonMethod {

// Stops all monsters and the clock of the stage, or lets them continue.
inline constinit Hook<void(bool pause)> MonsterPause;
inline constinit Hook<bool()> GetMonsterPause;

} // namespace CommonMethod

// Returns true if the stage shows the entrances of bosses, and conversations.
inline constinit Hook<bool()> PlaysCutScenes;
// Returns the factor by which all damage in the stage changes, or nullopt outside of stages.
inline constinit Hook<std::optional<float>()> StageDamageFactor;
// Returns the name of a footstep sound that fits the ground of the stage, or "" if it has none.
inline constinit Hook<std::string()> StageStepSound;

// The player's choices in the lobby of the arena.
struct ArenaBattle {
  std::string rivalName;
  std::int32_t heroClass = 0; // class of the hero that the player controls
  std::array<std::int32_t, 4> startPositions{}; // class of the hero at each start point
};
inline constinit Hook<ArenaBattle()> ArenaChoices;
inline constinit Hook<std::string()> GuildWarRivalName;
// Show a team, and the health of a hero, on the score board of the arena.
inline constinit Hook<void(const std::string& name, const std::vector<CharacterStatus>& team, bool isEnemy)>
    ShowArenaTeam;
inline constinit Hook<void(std::int32_t unitId, bool isEnemy, int hp, int maxHp)> ShowArenaHealth;
