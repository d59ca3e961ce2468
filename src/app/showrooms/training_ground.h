#pragma once
#include "engine/scene/object.h"

class Label;
class PlayerUnitController2;

// A field in which the user can create heroes of any class and any monster of the stages.
class TrainingGround : public Component {
 public:
  static void Describe(Kind<TrainingGround>& kind);
  void OnStart() override;
  void OnFrame() override;

  // Creates a hero of that class in place of the present one.
  Routine CallHero(std::int32_t classId);
  void CallMonster(std::int32_t row);
  // Creates `count` slimes beside the hero that survive every skill. The hero turns to them and waits for
  // orders.
  void CallPack(int count);
  void Clear();
  // Creates a dummy beside the hero that can't be killed.
  void CallDummy();
  // Creates an archer who shoots at the target that the user touches.
  Routine CallBowman();
  void HealAll();
  // Casts the skill of a slot or the special skill, and ignores the cool-time.
  void Cast(int slot);
  void CastSpecial(int slot);
  // Casts a skill that no hero can learn, from the first slot of a hero of its class. It costs mana.
  Routine CastOlder(std::int32_t skillId);
  // Launches an effect that belongs to no skill from the hero's weapon. `effect` is an EffectType.
  Routine Launch(int effect);

  std::int32_t firstClass = 0;
  Ref<Label> cost; // shows the stamina that the hero's present action costs

 private:
  Routine CallClassOf(std::int32_t skillId); // changes the hero if his class doesn't know the skill
  void ShowCost(const PlayerUnitController2& hero) const;

  int called = 0;
  int shownHp = 0;
};
