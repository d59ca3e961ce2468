#pragma once
#include <cstdint>
#include <string>

#include "combat/units/unit_data.h"
#include "core/effects/effect_type.h"
#include "engine/scene/component.h"
#include "world/hero/autopilot_status.h"

struct CSPACKET_QUICKSLOT_INFO;
struct Receive_ItemCountChanged;
struct Receive_QuickSlotInfo;
struct Receive_QuickSlot_Change;
struct WorldMap_DungeonInfo;
struct vector2;

template <class T>
class Kind;
enum class E_DAMAGE_TPYE : std::int32_t;
enum class E_PoolObjectType : std::int32_t;
struct WorldMap_HitInfo;

// What a field hero does.
// Not built yet.
class Worldmap_PC_State : public Component {
 public:
  static void Describe(Kind<Worldmap_PC_State>&) {}

  bool CheckPossibleDemonform() const { return false; }

  bool CanMove() const { return false; }

  bool IsRide = false;
  int currentCombo = 0; // of normal attacks
};

// A hero in a field.
// Not built yet.
class WorldMap_PC_Controller : public Component {
 public:
  static void Describe(Kind<WorldMap_PC_Controller>&) {}

  // Whether the slot holds an item.
  bool GetQuickSlotCheck(int /*slot*/) const { return false; }
  EffectType GetWingEffectType() const { return EffectType::NONE; }
  bool IsDead() const { return false; }
  void SendHeroTransform() {}
  void RegisterSkillBtnClickEvent(E_BUTTONS /*button*/) {}
  void ForceIdle() {}
  void ChangeStateForceIdle() {}
  bool IsIdleOrMoveState() const { return true; }
  void BattleStateMessage(int /*index*/) {}
  bool IsNavigation() const { return false; }
  Vec3 GetCurrentNavMeshDestination() const { return Vec3(0); }
  void NavReset_EnterPortal() {}
  bool GetIsWarp() const { return isWarp; }
  void InPortal(std::int32_t /*portalIndex*/) {}
  void SetWarpAreaIndex(int /*index*/) {}
  void SendWarp(const vector2& /*pos*/) {}
  const WorldMap_DungeonInfo* Get_DungeonInfo(std::int32_t /*dungeonID*/) const { return nullptr; }
  void SetVehicleID(std::int32_t id) { vehicleID = id; }
  void ChangeVehicle() {}
  void PlayFootStepSound() {}
  void BtnEventVehicle() {}
  void SetBattleState(bool on) { IsBattleState = on; }
  // Whether he has taken it, and lives.
  bool DotDamage(int /*hpType*/, int /*damage*/, E_PoolObjectType, E_DAMAGE_TPYE) { return false; }
  void SetSpecialActionGuard(const Vec3& /*pos*/, Vec2 /*dir*/) {}
  void SetSpecialActionGuardEnd() {}
  void SetSpecialSkillCamera(std::int32_t /*skillID*/) {}
  void ReleaseSpecialSkillCamera(std::int32_t /*skillID*/) {}
  void SetIsWarp(bool on, int request) {
    isWarp = on;
    warpPacketCode = request;
  }
  // The server has refused a quick slot.
  void ResetQuickSlotPacket() {}
  void AddCashRevivalCount(int /*count*/) {}
  // Whether he walked by himself.
  bool Navigation_Stop(eSTATUSPLAYER_AUTOPILOT /*reason*/, bool /*autoHunting*/) { return false; }
  void ClearAllSkillCoolTime() {}
  // How he hunts by himself.
  void SetAutoHuntingMode(int /*mode*/) {}
  void SetQuestMonsterFind(bool /*on*/) {}
  void AutoUseTalismanSetting(bool /*on*/) {}
  void NormalAttackStrike() {}
  Ref<SceneObject> GetTargetMonster() const { return {}; }
  // Queues the server's blows, and shows the next of them.
  void TargetStrike(const WorldMap_HitInfo& /*info*/) {}
  void ObjectHit(bool /*isSkill*/) {}
  void BaseHit(Ref<SceneObject> /*attacker*/, int /*damageType*/, int /*damage*/, int /*hp*/,
               int /*actionType*/, const Vec3& /*destination*/, const std::vector<int>& /*elementDamages*/) {}

  std::uint32_t objectID = 0;
  std::int32_t level = 0;
  std::string nickName;
  std::string guildName;
  Ref<UnitData> unitData;
  Ref<SceneObject> target;
  Ref<Worldmap_PC_State> pcState;
  std::int32_t vehicleID = 0;
  bool IsBattleState = false;
  bool isUseDirect_SpecialSkill = false; // shows how the ultimate skill is played
  bool isWarp = false;
  int warpPacketCode = -1;
  Ref<SceneObject> gadget; // at which he works
  void SetQuickSlot(const Receive_QuickSlotInfo&) {}
  void SetQuickSlot(const std::vector<CSPACKET_QUICKSLOT_INFO>&) {}
  void SetQuickSlot(const CSPACKET_QUICKSLOT_INFO&) {}
  void ChangeConsumItemSlot(const Receive_QuickSlot_Change&) {}
  void SetConsumItemInfo(const Receive_ItemCountChanged&) {}
  void ResetWarpFromPacketError(int /*request*/) {}
  void SetHeroJobUpgradeUI(int /*jobStep*/) {}
  void SetNickTitle(int /*title*/) {}
  void Display_ChangeEquipFX(bool /*on*/) {}
  void AttackReset() {}
  bool IsAuto() const { return false; }
  void AutoRestart() {}
};
