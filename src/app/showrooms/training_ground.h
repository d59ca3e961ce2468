#pragma once
#include "engine/scene/object.h"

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
  // Casts the skill of a slot, whatever its cool-time; or its special one.
  void Cast(int slot);
  void CastSpecial(int slot);

  std::int32_t firstClass = 0;

 private:
  int called = 0;
  int shownHp = 0;
};
