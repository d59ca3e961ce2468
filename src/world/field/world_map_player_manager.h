#pragma once
#include <deque>
#include <map>

#include "engine/scene/component.h"

struct CSPACKET_BUFFINFO;
struct CSPACKET_HEROINFO;
struct CSPACKET_HERO_GUILD_INFO_FOR_OTHER;
struct Receive_RecoveryHP;
struct vector2;

// The heroes of a field.
// Not built yet.
class WorldMap_PlayerManager : public Component {
 public:
  void UpdatePlayersWing() {}
  void ReleaseTurret(std::int32_t /*skillID*/, Ref<SceneObject> /*turret*/) {}
  void CheatSkillGauge_Local() {} // fills it

  std::map<std::int32_t, std::deque<Ref<SceneObject>>> dic_skillPool; // idle skill objects, by skill
  void CreatePlayer(const CSPACKET_HEROINFO&, bool /*localUser*/) {}
  bool CheckLocalPlayer(std::uint32_t /*id*/) const { return false; }
  std::uint32_t GetLocalPlayerObjId() const { return 0; }
  void LocalPlayerWarp() {} // removes all the others
  void PlayerLevelUp(std::uint32_t /*id*/) {}
  void PlayerRevival(std::uint32_t /*id*/, const vector2& /*position*/) {}
  void RecoveryHP(const Receive_RecoveryHP&) {}
  void ApplyLocalPlayerBuffList(const std::vector<CSPACKET_BUFFINFO>&) {}
  void LastGetBead(int /*grade*/, const vector2& /*position*/, std::uint32_t /*targetObjectID*/) {}
  void PlayerPartsChange(std::uint32_t /*id*/, std::span<const std::uint32_t> /*parts*/) {}
  void ShapeffectChange(std::uint32_t /*id*/, int /*weapon*/, int /*armor*/) {}
  void SetVehicle(std::uint32_t /*id*/, std::int32_t /*vehicle*/) {}
  void ReleaseVehicle(std::uint32_t /*id*/) {}
  void UpdateUserData_Skill(std::uint32_t /*id*/, std::span<const std::uint32_t> /*skills*/) {}
  void ChangePlayerSkill(std::uint32_t /*id*/, std::span<const std::uint32_t> /*skills*/) {}
  void UpdateUserData_Shape(std::uint32_t /*id*/, std::span<const std::uint32_t> /*parts*/) {}
  void UpdateUserData_NickName(std::uint32_t /*id*/, const std::string& /*name*/) {}
  void UpdateUserData_GuildInfo(std::uint32_t /*id*/, const std::string& /*name*/, std::uint32_t /*mark*/) {}
  void UpdateUserData_OtherGuildInfo(const CSPACKET_HERO_GUILD_INFO_FOR_OTHER&) {}
};
