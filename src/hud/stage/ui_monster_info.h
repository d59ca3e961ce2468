#pragma once
#include "engine/scene/object.h"

class Label;
class Sprite;
class Tween;

// A monster's health: the front gauge drops first, and the one behind it follows with a flash over the loss.
class MonsterGauges : public Component {
 protected:
  // Shows `from` at once and starts for `to`; the back gauge waits so many seconds longer.
  void Drop(float from, float to, double delay);
  // What follows once both have arrived.
  virtual Routine Linger() { co_return; }

  Ref<Label> lbl_name;
  Ref<Sprite> spt_hpGage1, spt_hpGage2, hpEffect;

 private:
  Routine Reduce(float target, double delay);

  RoutineHandle reduce;
};

// The frame of one boss or seal stone, which the stage's events open and close.
class UI_MonsterInfo : public MonsterGauges {
 public:
  static inline Ref<UI_MonsterInfo> instance; // the newest

  static void Describe(Kind<UI_MonsterInfo>& kind);
  void OnCreate() override;
  void OnDestroy() override;

  // From then on it shows the unit with that key.
  void Activate(std::int32_t _type, std::string_view _name);
  void Deactivate() { obj_monsterInfo->SetActive(false); }
  void SetHp(int currentHp, int nextHp, int hpMax, std::int32_t _type, std::uint32_t monsterId,
             bool isattack);
  bool Shows(std::int32_t _type) const { return _type == monster_type; }
  void SetHpBar_Image(bool isFreeze);

 private:
  static inline std::vector<Ref<UI_MonsterInfo>> _lst_instance;

  Ref<SceneObject> obj_monsterInfo;
  std::int32_t monster_type = 0;
};
