#pragma once
#include "engine/scene/component.h"

template <class T>
class Kind;
struct Receive_SkillStrike;
struct ReceivePacket;
struct WorldMap_PlayerState;
struct CSPACKET_OBJINFO_BUFF;

// Runs the skills of a hero in a field.
// Not built yet.
class Worldmap_PC_AllSkill : public Component {
 public:
  void FetchSkillObject(std::uint32_t /*gimmickID*/) {}
  static void Describe(Kind<Worldmap_PC_AllSkill>&) {}

  void Initialize(std::int32_t /*unitId*/) {}
  void SkillStart(std::int32_t /*skillID*/, bool /*special*/) {}
  void SkillUpdate() {}
  void SendSkillPacket(std::int32_t /*skillID*/) {}
  void SkillAttack(const std::shared_ptr<ReceivePacket>& /*message*/, int /*skillID*/) {}
  void SkillStrike(const std::shared_ptr<ReceivePacket>& /*message*/, int /*skillID*/) {}
  void CounterAttackHit(Ref<SceneObject> /*attacker*/) {}
  void SkillDeactive(const WorldMap_PlayerState* /*record*/) {}
  void CounterAttackMoveUpdate(const ReceivePacket& /*message*/) {}
  // Shows one hit of the running skill.
  void SkillStrike() {}
  // Takes the oldest strike that waits for a projectile.
  std::shared_ptr<Receive_SkillStrike> GetSkillStrikePacket() { return {}; }
  void CreateZoneBuffObject(int /*skillID*/, const CSPACKET_OBJINFO_BUFF&, int /*seconds*/) {}
};
