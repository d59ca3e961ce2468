#pragma once
#include <map>

#include "core/helpers/bezier.h"
#include "engine/base/enum_names.h"
#include "engine/scene/object.h"

struct Receive_HeroTransformGauge;
struct Receive_SkillGauge;

// Kinds of orbs. SHINMU fills the gauge of the demon form.
NAMED_ENUM(OrbType, std::int32_t, NONE, GOLD, EXP, HP, MP, SHINMU, SKILL_A, SKILL_B, SKILL_C, SKILL_D,
           SKILL_E, MAX)

// An orb that flies to a hero in a curve. A hidden orb can be used again.
class Soul : public Component {
 public:
  static void Describe(Kind<Soul>&) {}
  void OnFrame() override;

  void SetSoul(Ref<SceneObject> target, const Vec3& start, OrbType type, int mount);

  OrbType orbType = OrbType::NONE;
  int orbMount = 0;
  Ref<SceneObject> targetT;
  bool MoveIn = false;

 private:
  void Arrive();

  Bezier bezier;
  float tempTime = 0; // seconds in flight
};

// Makes orbs fly from monsters and gadgets to the hero. Scenes include Prefabs/InGame/SoulManager.
class SoulManager : public Component {
 public:
  static inline Ref<SoulManager> instance;

  static void Describe(Kind<SoulManager>& kind);
  void OnCreate() override { instance = *this; }
  void OnStart() override;

  void Active(const Vec3& pos, OrbType orbIndex, int mount);
  void Active(Ref<SceneObject> target, const Vec3& pos, OrbType orbIndex, int mount);
  // In a field, the server's message sets the hero's gauge. The orbs are only an effect.
  void Active(const Receive_HeroTransformGauge& message);
  void Active(const Receive_SkillGauge& message);
  // Sets the hero to whom new orbs fly. Orbs in flight keep their target.
  void Swap(Ref<SceneObject> hero) { targetT = hero; }

  static Vec3 GetWorldStartPos(std::uint32_t objectID);

  Ref<SceneObject> targetT;
  std::vector<Ref<SceneObject>> lst_prefabs; // templates of the orbs, in the order of the types from GOLD on
  int soulCount = 0; // number of orbs of each type
  std::map<OrbType, std::vector<Ref<Soul>>> dic_Soul;

 private:
  Routine BuildPools();
  Routine Launch(Vec3 start, OrbType type, int mount);
};
