#pragma once
#include <string_view>

#include "engine/scene/object.h"

class Label;
class Sprite;
class UI_Buff;
class UnitData;
enum class E_CHARACTER : std::int32_t;

// Base of the player's frames in stages and in the world: portrait, level and health.
class UI_HeroFrame : public Component {
 public:
  struct Portraits {
    std::string_view large, small;
  };
  static Portraits PortraitsOf(E_CHARACTER hero);

  void ChangeProfile(E_CHARACTER character);
  // Shows the health in a frame that has a single label for it, such as "1,234/5,000". If `isattack`, the
  // gauges may only drop.
  void ReportHealth(int hp, int hpMax, bool isattack);

 protected:
  // Returns false and logs a warning if the number is no hero class.
  static bool IsHeroClass(std::int32_t characterID);
  // Sends the duration of this hero's demon form to the demon form's button.
  static void ShareDemonFormTime(const UnitData& hero);
  // When health rises, the second gauge jumps to the new value; when health drops, it follows slowly.
  void MoveHealth(float share);
  void ShowHealth(float share, float warnsAt);

  Ref<Sprite> hpGage, hpGage2, hpGageWarning;
  Ref<Sprite> faceSprite, faceWarningSprite;
  Ref<Label> hpLabel, hpMaxLabel, levelLabel;
  Ref<UI_Buff> buffCon;

 private:
  Routine ReduceHpGauge();

  RoutineHandle trailing;
};
