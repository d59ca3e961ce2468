#pragma once
#include <memory>

#include "engine/scene/object.h"
#include "player/account/hero_class.h"

// The team of heroes that plays a stage.
// Not built yet.
class CharacterManager : public Component {
 public:
  struct CharacterInfo {
    std::int32_t id = 0;
    std::string nick_name;
    E_CHARACTER e_character{};
    Ref<SceneObject> obj_character; // the template
  };

  static inline Ref<CharacterManager> instance;

  static void Describe(Kind<CharacterManager>&) {}
  void OnCreate() override { instance = *this; }

  // The one that the player moves.
  Ref<SceneObject> GetCurrentCharacter() const { return currentCharacter; }
  std::shared_ptr<CharacterInfo> GetCurrentCharacterInfo() const { return {}; }
  void ChangeMainCharacterControll() {}
  void ReleaseSubCharacter() {}
  void CancelShinmu() {}
  Ref<SceneObject> GetSwapCharacter() const { return {}; }
  // The shown heroes of the side that opposes the asker's.
  std::vector<Ref<SceneObject>> GetActiveCharacter(bool /*_isEnemy*/) const { return {}; }
  void AddMonsterKillCount() {}
  bool GetEndStage() const { return false; }

  // The tally of the fight, by class.
  void RegistLogData(std::int32_t /*type*/) {}
  void RegistEnemyLogData(std::int32_t /*type*/) {}
  void SetDieCount(std::int32_t /*type*/) {}
  void SetEnemyDieCount(std::int32_t /*type*/) {}
  void SetPlayerTotalAttackDamege(std::int32_t /*type*/, float /*damage*/) {}
  void SetPlayerTotalHitDamege(std::int32_t /*type*/, float /*damage*/) {}
  void SetEnemyPlayerTotalAttackDamege(std::int32_t /*type*/, float /*damage*/) {}
  void SetEnemyPlayerTotalHitDamege(std::int32_t /*type*/, float /*damage*/) {}

  Ref<SceneObject> currentCharacter;
  bool IsControll_AI = false;
  bool isUseSkill_AI = true;
  bool tagFlag = false;
};
