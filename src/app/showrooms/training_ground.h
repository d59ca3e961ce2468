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
  void Clear();

  std::int32_t firstClass = 0;

 private:
  int called = 0;
  int shownHp = 0;
};
