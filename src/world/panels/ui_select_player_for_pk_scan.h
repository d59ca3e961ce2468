#pragma once
#include <span>

#include "engine/scene/object.h"

template <class T>
class Kind;
class UnitController;
struct Receive_NormalStruck;
struct Receive_SkillStrike;

enum class ObjType : std::int32_t { none, normalPlayer, enemyPlayer, normalMonster, bossMonster };

struct ObjInfo {
  std::uint32_t objId = 0;
  std::string objName;
  Ref<UnitController> objController;
  ObjType objType = ObjType::none;
  float dis = 0; // distance from the hero at the time of the scan
  std::int32_t targetNum = -1; // number of the unit's button, from 1; nothing reads this
};

// A player who has hit the hero.
struct CombatTargetInfo {
  std::uint32_t objectid = 0;
  double time = 0; // time of his last hit
};

// Units that the hero's scan has found around him. The first one is his target.
class UI_SelectPlayerForPKScan : public Component {
 public:
  static constexpr std::size_t resultSize = 8;
  static constexpr double countInterval = 5; // seconds for which an attacker is remembered

  static inline Ref<UI_SelectPlayerForPKScan> instance;

  static void Describe(Kind<UI_SelectPlayerForPKScan>& kind);
  void OnCreate() override;
  void OnFrame() override;

  void ScanTargets(bool updateScanResult);
  void AttackFirstPlayer(); // attacks the first attackable player of the field without a scan
  void OnPlayerButtonClick(std::size_t index);
  void RemoveTarget(std::uint32_t objectId);
  void ClearScanResult();
  Ref<SceneObject> GetTargetTransform() const;
  bool isInScanResult(std::uint32_t objectID, int& idx) const;
  void TryAddFightUser(const Receive_NormalStruck& strike);
  void TryAddFightUser(const Receive_SkillStrike& strike);

  std::vector<ObjInfo> objInfos;

 private:
  std::span<const CombatTargetInfo> Strikers(); // players who have hit the hero recently
  void NoteStriker(std::uint32_t attackerID);
  void UpdateUserList();
  bool SetAttackTarget(bool attack);
  bool SkipPlayer(std::int32_t pkMode) const;

  Ref<SceneObject> buttons;
  std::vector<Ref<SceneObject>> userButtons;
  std::vector<CombatTargetInfo> combatTargetList;
  std::uint32_t attackTargetObjectID = 0; // 0: none
  bool autoMode = true; // auto-hunting chooses its targets itself
};
