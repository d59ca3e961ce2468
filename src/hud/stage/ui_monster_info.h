#pragma once
#include "engine/scene/object.h"

class Label;
class Sprite;
class Tween;

// Shows a monster's health. The front gauge drops first; the back gauge follows with a flash over the loss.
class MonsterGauges : public Component {
 protected:
  // Shows `from` at once, then drops to `to`. The back gauge follows `delay` seconds after the front one.
  void Drop(float from, float to, double delay);
  // Runs once both gauges have stopped.
  virtual Routine Linger() { co_return; }

  Ref<Label> nameLabel;
  Ref<Sprite> hpGage1Sprite, hpGage2Sprite, hpEffect;

 private:
  Routine Reduce(float target, double delay);

  RoutineHandle reduce;
};

// Shows the health of one boss or seal stone. Events of the stage open and close it.
class UI_MonsterInfo : public MonsterGauges {
 public:
  static inline Ref<UI_MonsterInfo> instance; // the newest; once that is destroyed, the oldest one left

  static void Describe(Kind<UI_MonsterInfo>& kind);
  void OnCreate() override;
  void OnDestroy() override;

  // Opens the frame for the unit of that type.
  void Activate(std::int32_t type, std::string_view name);
  void Deactivate() { monsterInfoObject->SetActive(false); }
  void SetHp(int currentHp, int nextHp, int hpMax, std::int32_t type, std::uint32_t /*monsterId*/,
             bool isattack);
  bool Shows(std::int32_t type) const { return type == monsterType; }
  void SetHpBar_Image(bool isFreeze);

 private:
  static inline std::vector<Ref<UI_MonsterInfo>> _lst_instance;

  Ref<SceneObject> monsterInfoObject;
  std::int32_t monsterType = 0;
};
