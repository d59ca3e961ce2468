#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "player/stats/status_player.h"

struct BaseEquipItem;
struct CSkillV;

// Stats that the leader of a team gives to all its heroes.
class Status_Leader : public Status_Player {
 public:
  using Status_Player::Activate;
  void Activate(const CharacterStatus& hero, std::int32_t leaderClass) override;
  void AddLeaderOption(std::int32_t leaderClass);
};

// Stats from the runes of one skill.
struct RuneStat {
  std::string skill_type; // nothing reads this
  std::vector<StatV> listStat;
};

// Stats from the runes of the skills on the buttons. They only count while their skill is active.
class Status_Rune : public Status_Player {
 public:
  Status_Rune() = default;
  // In a copy, no skill is active.
  Status_Rune(const Status_Rune& other) : Status_Player(other), dicSkillRuneStat(other.dicSkillRuneStat) {}
  Status_Rune& operator=(const Status_Rune& other);

  using Status_Player::Activate;
  void Activate(const CharacterStatus& hero) override;
  void ClearStatusData() override;
  void InitState(const CharacterStatus& hero);
  static std::shared_ptr<CSkillV> FindEquipSkill(std::int32_t id, const CharacterStatus& hero);

  void RegisterActiveRune(std::int32_t skillId);
  void UnRegisterActiveRune(std::int32_t skillId);
  void UpdateStat(std::int32_t skillId, bool isAdd);
  void UpdateRuneStatus(std::span<const StatV> stats, bool isAdd);

  std::map<std::int32_t, RuneStat> dicSkillRuneStat;
  std::vector<std::int32_t> listUseSkill;
};

// Stats that a hero gains while he is transformed.
class Status_DemonForm : public Status_Player {
 public:
  using Status_Player::Activate;
  void Activate(const CharacterStatus& hero) override;
  void Activate(const std::vector<CSPACKET_STATUS_INFO>& stats) override; // nothing calls this
  void ClearStatusData() override;
  void UpdateAbilityStatusData(std::int32_t id, float value, float rate) override;
  void AddDemonformStatusData(const CSkillV& skill);
  void EnableAddStatus(bool enabled) { isActiveDemonForm = enabled; }

  float GetDemonform_AttackDamage_AddRate() const { return WhileActive(status.attackDamage_addRate); }
  float GetDemonform_LifeTime() const { return demonform_lifeTime; }

  bool isActiveDemonForm = false;
  float demonform_lifeTime = 0;

 private:
  float WhileActive(float value) const { return isActiveDemonForm ? value : 0; }
};

// Stats from worn equipment.
class Status_Item : public Status_Player {
 public:
  using Status_Player::Activate;
  void Activate(const CharacterStatus& hero) override;
  void AddItemStatusData(const BaseEquipItem& item);
};

// Stats from the passive skills in a hero's record.
class Status_Skill_Passive : public Status_Player {
 public:
  using Status_Player::Activate;
  void Activate(const CharacterStatus& hero) override;
  void InitState(const CharacterStatus& hero);
  void AddPassiveSkill(const std::vector<std::shared_ptr<CSkillV>>& skills);
};

// Stats from the monster book.
class Status_MonsterBook : public Status_Player {
 public:
  using Status_Player::Activate;
  void Activate(const CharacterStatus& hero) override;
  void InitState(const CharacterStatus& hero);
};
