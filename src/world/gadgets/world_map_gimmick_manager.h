#pragma once
#include <map>
#include <memory>

#include "engine/scene/component.h"

template <class T>
class Kind;
class Bow_SkillTurretObj;
struct Receive_SectorNewGimmick;
struct Receive_SkillStrike;

// Ties the server's turrets to those that the heroes' skills build, and doesn't own them.
class WorldMap_GimmickManager : public Component {
 public:
  static inline Ref<WorldMap_GimmickManager> instance;

  static void Describe(Kind<WorldMap_GimmickManager>&) {}
  void Initialize() { instance = *this; }

  bool CheckGimmickObject(std::uint32_t _objectID) const { return dic_catapult.contains(_objectID); }
  // A turret comes in three steps: its owner casts it, the server names it, his skill builds it.
  void AddOwnerInfo(std::uint32_t _ownerID, int _skillID) { dic_ownerSkillId[_ownerID] = _skillID; }
  void AddGimmickInfo(const Receive_SectorNewGimmick& _gimmick);
  void AddGimmickObject(std::uint32_t _objectID, Ref<Bow_SkillTurretObj> _obj);
  // A strike of what is no built turret is shown at once, on its first target.
  void Attack(const std::shared_ptr<Receive_SkillStrike>& _strike);
  void ReleaseGimmick(std::uint32_t _releaseObjectID);
  void ReleaseGimmick();

 private:
  std::map<std::uint32_t, Ref<Bow_SkillTurretObj>> dic_catapult;
  std::map<std::uint32_t, int> dic_ownerSkillId; // of the last that he cast
};
