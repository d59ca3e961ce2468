#pragma once
#include "engine/scene/component.h"

template <class T>
class Kind;
struct Receive_SectorNewGimmick;
struct Receive_SkillStrike;

// The turrets that heroes build.
// Not built yet.
class WorldMap_GimmickManager : public Component {
 public:
  static void Describe(Kind<WorldMap_GimmickManager>&) {}
  void Initialize() {}
  void AddGimmickInfo(const Receive_SectorNewGimmick&) {}
  bool CheckGimmickObject(std::uint32_t /*id*/) const { return false; }
  void Attack(const std::shared_ptr<Receive_SkillStrike>&) {}
  void ReleaseGimmick() {}
  void ReleaseGimmick(std::uint32_t /*id*/) {}
};
