#pragma once
#include <map>
#include <memory>

#include "engine/scene/component.h"

template <class T>
class Kind;
class Bow_SkillTurretObj;
struct Receive_SectorNewGimmick;
struct Receive_SkillStrike;

// Connects the turrets of the server with the objects that the heroes' skills build. Doesn't own these
// objects.
class WorldMap_GimmickManager : public Component {
 public:
  static inline Ref<WorldMap_GimmickManager> instance;

  static void Describe(Kind<WorldMap_GimmickManager>&) {}
  void Initialize() { instance = *this; }

  bool CheckGimmickObject(std::uint32_t objectID) const { return catapults.contains(objectID); }
  // A turret is created in three steps: its owner casts the skill, the server sends the turret's id, and the
  // owner's skill builds the object.
  void AddOwnerInfo(std::uint32_t ownerID, int skillID) { ownerSkillIds[ownerID] = skillID; }
  void AddGimmickInfo(const Receive_SectorNewGimmick& gimmick);
  void AddGimmickObject(std::uint32_t /*objectID*/, Ref<Bow_SkillTurretObj> object);
  // If the attacker isn't a turret that has been built, shows the hits at once.
  void Attack(const std::shared_ptr<Receive_SkillStrike>& strike);
  void ReleaseGimmick(std::uint32_t releaseObjectID);
  void ReleaseGimmick();

 private:
  std::map<std::uint32_t, Ref<Bow_SkillTurretObj>> catapults;
  std::map<std::uint32_t, int> ownerSkillIds; // last turret skill of each owner
};
