#pragma once
#include <map>
#include <memory>
#include <span>

#include "engine/base/ordered_map.h"
#include "engine/scene/object.h"
#include "tables/rows/kinds/hero_class.h"

class PlayerUnitController2;
class StatusData;
struct BaseEquipItem;
struct CharacterStatus;

// What the heroes of one class have dealt and suffered in a stage.
struct LogData {
  std::int32_t die_count = 0;
  float total_attack_damage = 0, total_hit_damage = 0;
};

// The heroes that play a stage: makes them, shows and hides them, and says who steers them. A hero is known
// by his key, the player's nickname followed by his class. What is asked of a hero who isn't there does
// nothing.
class CharacterManager : public Component {
 public:
  struct CharacterInfo {
    static void Describe(RecordMembers<CharacterInfo>& members);
    std::string Key() const { return KeyOf(nick_name, id); }

    std::int32_t id = 0;
    std::string nick_name;
    E_CHARACTER e_character{};
    Ref<SceneObject> obj_character; // the template
  };
  using Heroes = OrderedMap<std::string, Ref<SceneObject>>;

  static inline Ref<CharacterManager> instance;
  static inline bool tagFlag = false; // heroes change by the tag swap
  static inline Heroes dic_characters, dic_enemyCharacters;

  static void Describe(Kind<CharacterManager>& kind);
  // Makes the heroes of the stage's status tables. They hide themselves before their first frame.
  void OnCreate() override;
  void OnStart() override;
  void OnDestroy() override;

  // character_manager.cpp

  static std::string KeyOf(std::string_view nickName, std::int32_t heroClass);
  // The one that the player moves, and his partner.
  Ref<SceneObject> GetCurrentCharacter() const { return HeroOf(current_character); }
  Ref<SceneObject> GetSwapCharacter() const { return HeroOf(swap_character); }
  const CharacterInfo* GetCurrentCharacterInfo() const { return InfoOf(current_character); }
  const CharacterInfo* GetCurrentSwapCharacterInfo() const { return InfoOf(swap_character); }
  const Heroes& GetActiveCharacters() const { return dic_characters; }

  void ActiveCharacter();
  void SetMainCharacterControll(bool isAI);
  // By the player, who finds it so in the next stage.
  void ChangeMainCharacterControll();
  void SetSubCharacterControll(bool isAI);
  void PlayAI(Ref<SceneObject> CharObj) const { SendToAutoHero(CharObj, "PlayAI"); }
  void StopAI(Ref<SceneObject> CharObj) const { SendToAutoHero(CharObj, "StopAI"); }
  void Revival();
  void RecoveryHP(); // of the whole team, at once
  // The partner leaves after a while.
  void ReleaseSubCharacter();

  void SetEnchantEffect();
  static std::shared_ptr<BaseEquipItem> GetEquipmentInfo(
      std::span<const std::shared_ptr<BaseEquipItem>> infos, std::int32_t parts);

  // From then on hits cost nothing. The first form also closes an open offer.
  void SetEndStage();
  void SetEndStage(bool _isEnd) { isEndStage = _isEnd; }
  bool GetEndStage() const { return isEndStage; }

  void AddMonsterKillCount() { ++monster_kill_count; }
  std::int32_t GetMonsterKillCount() const { return monster_kill_count; }
  void RegistLogData(std::int32_t type) { dicLogData.try_emplace(type); }
  void SetDieCount(std::int32_t type) { ++dicLogData[type].die_count; }
  void SetPlayerTotalAttackDamege(std::int32_t type, float damage) {
    dicLogData[type].total_attack_damage += damage;
  }
  void SetPlayerTotalHitDamege(std::int32_t type, float damage) {
    dicLogData[type].total_hit_damage += damage;
  }
  void RegistEnemyLogData(std::int32_t type) { dicEnemyLogData.try_emplace(type); }
  void SetEnemyDieCount(std::int32_t type) { ++dicEnemyLogData[type].die_count; }
  void SetEnemyPlayerTotalAttackDamege(std::int32_t type, float damage) {
    dicEnemyLogData[type].total_attack_damage += damage;
  }
  void SetEnemyPlayerTotalHitDamege(std::int32_t type, float damage) {
    dicEnemyLogData[type].total_hit_damage += damage;
  }

  // swap_and_forms.cpp

  // The keys change at once; the partner arrives a second later, with that message.
  void Swap(std::string_view arrival = "Swap");
  // The same, and the HUD is told.
  void StartSwap(std::string_view arrival = "Swap");
  void ActivateDemonForm();
  void DeactivateDemonForm();
  bool IsCurrentCharacterDemonform() const;
  // The Shinmu fights in the hero's place for a while.
  void ActivateShinmu();
  void DeactivateShinmu();
  void CancelShinmu();
  bool IsCurrentChracterShimu() const { return current_character == shinmu; }

  // combat/team/rival_teams.cpp: arena and guild war.

  static void InitTeamEnemyStatus(const std::string& _nick, std::span<const CharacterStatus> _statusData,
                                  bool isSetLeaderOption);
  void InitPVE_BattleSetting();
  void InitUI_PVE() const;
  // Both teams stand ready for the count-down.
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
  void SpawnEnemyCharacter_GuildWar(const SceneObject& transform_, int spawn_index_);
  // Those who are shown of the side against which the asker fights.
  std::vector<Ref<SceneObject>> GetActiveCharacter(bool _isEnemy) const;

  std::vector<CharacterInfo> lst_character, lst_enemyCharacter;
  std::string current_character, swap_character, start_character;
  std::string shinmu, shinmu_before;
  bool IsControl_AI = false;
  bool isUseSkill_AI = true;
  float swapCoolTime = 10; // seconds
  std::map<std::int32_t, LogData> dicLogData, dicEnemyLogData; // by class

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
  void CreateEnemyCharacter_PVE(bool inArena);
  static void HideSwapAndForm();
  // All but the Shinmu.
  Controllers Fighters(Side side) const;
  bool IsPartner(const PlayerUnitController2& hero) const;
  void SpawnPlayerCharacter_PVE();

  std::int32_t monster_kill_count = 0;
  bool isEndStage = false;
};
