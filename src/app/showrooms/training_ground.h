#pragma once
#include "engine/scene/object.h"

class Label;
class PlayerUnitController2;

// A field in which any class of hero and any row of the stage's monsters can be called up.
class TrainingGround : public Component {
 public:
  static void Describe(Kind<TrainingGround>& kind);
  void OnStart() override;
  void OnFrame() override;

  // Takes the place of the one who stands there.
  Routine CallHero(std::int32_t classId);
  void CallMonster(std::int32_t row);
  // So many slimes that outlast any skill, at the side. The hero faces them, and waits for orders.
  void CallPack(int count);
  void Clear();
  // Stands at the hero's side, and outlasts everything.
  void CallDummy();
  // An archer who shoots at whom the player touches.
  Routine CallBowman();
  void HealAll();
  // Casts the skill of a slot, whatever its cool-time; or its special one.
  void Cast(int slot);
  void CastSpecial(int slot);
  // One that no hero learns, from the first slot of a hero of its class. It costs mana.
  Routine CastOlder(std::int32_t skillId);
  // What no skill launches: an EffectType, from the hero's weapon.
  void Launch(int effect);

  std::int32_t firstClass = 0;
  Ref<Label> cost; // of what the hero does

 private:
  void ShowCost(const PlayerUnitController2& hero) const;

  int called = 0;
  int shownHp = 0;
};
