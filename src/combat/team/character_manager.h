#pragma once
#include <map>
#include <memory>
#include <span>
#include <string_view>

#include "engine/base/ordered_map.h"
#include "engine/scene/object.h"
#include "tables/rows/kinds/hero_class.h"

class PlayerUnitController2;
class StatusData;
struct BaseEquipItem;
struct CharacterStatus;

// Name of the question whether to pay for a revival.
inline constexpr std::string_view revivalQuestion = "revival";

// Statistics of the heroes of one class in a stage: deaths, and damage dealt and taken.
struct LogData {
  std::int32_t die_count = 0;
  float totalAttackDamage = 0, totalHitDamage = 0;
};

// The heroes in a stage: creates, shows and hides them, and decides whether the player or the AI controls
// them. A hero's key is the player's nickname followed by the hero's class. Functions do nothing if the
// hero doesn't exist.
class CharacterManager : public Component {
 public:
  struct CharacterInfo {
    static void Describe(RecordMembers<CharacterInfo>& members);
    std::string Key() const { return KeyOf(nick_name, id); }

    std::int32_t id = 0;
    std::string nick_name;
    E_CHARACTER e_character{};
    Ref<SceneObject> obj_character; // the hero's template
  };
  using Heroes = OrderedMap<std::string, Ref<SceneObject>>;

  static inline Ref<CharacterManager> instance;
  static inline bool tagFlag = false; // the present swap is a tag swap
  static inline Heroes dic_characters, dic_enemyCharacters;

  static void Describe(Kind<CharacterManager>& kind);
  // Creates the heroes in the stage's status tables. They hide themselves before their first frame.
  void OnCreate() override;
  void OnStart() override;
  void OnDestroy() override;

  // Defined in character_manager.cpp.

  static std::string KeyOf(std::string_view nickName, std::int32_t heroClass);
  // Return the hero whom the player controls, and his partner.
  Ref<SceneObject> GetCurrentCharacter() const { return HeroOf(current_character); }
  Ref<SceneObject> GetSwapCharacter() const { return HeroOf(swap_character); }
  const CharacterInfo* GetCurrentCharacterInfo() const { return InfoOf(current_character); }
  const CharacterInfo* GetCurrentSwapCharacterInfo() const { return InfoOf(swap_character); }
  const Heroes& GetActiveCharacters() const { return dic_characters; }

  void ActiveCharacter();
  void SetMainCharacterControll(bool isAI);
  // Called when the player changes the automatic play. The next stage starts with his choice.
  void ChangeMainCharacterControll();
  void SetSubCharacterControll(bool isAI);
  void PlayAI(Ref<SceneObject> charObject) const { SendToAutoHero(charObject, "PlayAI"); }
  void StopAI(Ref<SceneObject> charObject) const { SendToAutoHero(charObject, "StopAI"); }
  void Revival();
  void RecoveryHP(); // heals the whole team at once
  // Hides the partner after three seconds.
  void ReleaseSubCharacter();

  void SetEnchantEffect();
  static std::shared_ptr<BaseEquipItem> GetEquipmentInfo(
      std::span<const std::shared_ptr<BaseEquipItem>> infos, std::int32_t parts);

  // After SetEndStage, hits do no damage. The function without a parameter also closes a window that offers
  // something for a price.
  void SetEndStage();
  void SetEndStage(bool isEnd) { isEndStage = isEnd; } // nothing calls this
  bool GetEndStage() const { return isEndStage; }

  void AddMonsterKillCount() { ++monsterKillCount; }
  std::int32_t GetMonsterKillCount() const { return monsterKillCount; }
  void RegistLogData(std::int32_t type) { dicLogData.try_emplace(type); }
  void SetDieCount(std::int32_t type) { ++dicLogData[type].die_count; }
  void SetPlayerTotalAttackDamege(std::int32_t type, float damage) {
    dicLogData[type].totalAttackDamage += damage;
  }
  void SetPlayerTotalHitDamege(std::int32_t type, float damage) { dicLogData[type].totalHitDamage += damage; }
  void RegistEnemyLogData(std::int32_t type) { dicEnemyLogData.try_emplace(type); }
  void SetEnemyDieCount(std::int32_t type) { ++dicEnemyLogData[type].die_count; }
  void SetEnemyPlayerTotalAttackDamege(std::int32_t type, float damage) {
    dicEnemyLogData[type].totalAttackDamage += damage;
  }
  void SetEnemyPlayerTotalHitDamege(std::int32_t type, float damage) {
    dicEnemyLogData[type].totalHitDamage += damage;
  }

  // Defined in swap_and_forms.cpp.

  // Makes the partner the current hero at once, and hides the previous one. The partner appears a second
  // later, and receives the message `arrival`.
  void Swap(std::string_view arrival = "Swap");
  // Swaps the heroes like Swap, and notifies the HUD.
  void StartSwap(std::string_view arrival = "Swap");
  void ActivateDemonForm();
  void DeactivateDemonForm();
  bool IsCurrentCharacterDemonform() const;
  // Replaces the hero by the spirit Shinmu for a limited time.
  void ActivateShinmu();
  void DeactivateShinmu();
  void CancelShinmu();
  bool IsCurrentChracterShimu() const { return current_character == shinmu; }

  // Functions for the arena and the guild war, defined in rival_teams.cpp.

  static void InitTeamEnemyStatus(const std::string& nick, std::span<const CharacterStatus> statusData,
                                  bool isSetLeaderOption);
  void InitPVE_BattleSetting();
  void InitUI_PVE() const;
  // Shows both teams, which wait for the end of the count-down.
  void ActiveCharacter_PVE();
  void PlayPVECharacter();
  void StopCharacters_PVE();
  void ResetCharPosition_PVE();

  void InitGuildWar_BattleSetting();
  void AwakeGuildWar();
  void ActiveCharacter_GuildWar();
  void ActivateAlly();
  void ActivateEnemy();
  void DeactivateEnemy();
  void SpawnEnemyCharacter_GuildWar(const SceneObject& transform, int spawnIndex);
  // Returns the visible opponents of the caller. `isEnemy` is true if the caller is in the enemy team.
  std::vector<Ref<SceneObject>> GetActiveCharacter(bool isEnemy) const;

  std::vector<CharacterInfo> lst_character, lst_enemyCharacter;
  std::string current_character, swap_character, start_character;
  std::string shinmu, shinmu_before;
  bool isControlledByAI = false;
  bool isUseSkill_AI = true;
  float swapCoolTime = 10; // seconds
  std::map<std::int32_t, LogData> dicLogData, dicEnemyLogData; // statistics by hero class

 private:
  enum class Side { Own, Enemy };
  using Controllers = std::vector<Ref<PlayerUnitController2>>;

  static Ref<SceneObject> HeroOf(const std::string& key, Side side = Side::Own);
  static Ref<PlayerUnitController2> ControllerOf(const std::string& key);
  static std::shared_ptr<StatusData> StatusOf(const std::string& key, Side side = Side::Own);
  const CharacterInfo* InfoOf(const std::string& key) const;
  static void PlaceAt(SceneObject& hero, Ref<SceneObject> point);

  static std::vector<CharacterInfo> ListTeam(Side side);
  void NameHeroes(std::int32_t leaderClass);
  void CreateStoryTeam();
  static void UpdateCharacterStatus(const CharacterInfo& info, SceneObject& hero, Side side);
  static void HideSwap();
  void AimCamera() const;
  void ShowCurrentHero() const;
  void ShowSkillIcons(const std::string& key) const;
  void ShowAutoIcon() const;
  void SendToAutoHero(Ref<SceneObject> hero, std::string_view operation) const;
  Routine DismissPartner();

  Routine HandOver(Ref<SceneObject> outgoing, std::string incomingKey, std::string arrival);
  void ChangePlaces(SceneObject& leaving, SceneObject& coming, float lift);

  void CreatePlayerTeam(bool inArena);
  void CreateEnemyCharacterPVE(bool inArena);
  static void HideSwapAndForm();
  // Returns the controllers of all heroes except the Shinmu.
  Controllers Fighters(Side side) const;
  bool IsPartner(const PlayerUnitController2& hero) const;
  void SpawnPlayerCharacterPVE();

  std::int32_t monsterKillCount = 0;
  bool isEndStage = false;
};
