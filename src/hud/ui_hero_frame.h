#pragma once
#include <string_view>

#include "engine/scene/object.h"

class Label;
class Sprite;
class UI_Buff;
class UnitData;
enum class E_CHARACTER : std::int32_t;

// What the player's frames of stages and of the world share: portrait, level and health.
class UI_HeroFrame : public Component {
 public:
  struct Portraits {
    std::string_view large, small;
  };
  static Portraits PortraitsOf(E_CHARACTER hero);

  void ChangeProfile(E_CHARACTER e_char);
  // For a frame with one label, "1,234/5,000". A gain that comes with an attack leaves the gauges alone.
  void ReportHealth(int hp, int hpMax, bool isattack);

 protected:
  // Warns of a number that is no class.
  static bool IsHeroClass(std::int32_t characterID);
  // Tells the button of the demon form how long that of this hero lasts.
  static void ShareDemonFormTime(const UnitData& hero);
  // The second gauge leaps to a gain, and trails a loss.
  void MoveHealth(float share);
  void ShowHealth(float share, float warnsAt);

  Ref<Sprite> hpGage, hpGage2, hpGageWarning;
  Ref<Sprite> spt_face, spt_faceWarning;
  Ref<Label> lbl_hp, lbl_hpMax, lbl_level;
  Ref<UI_Buff> buffCon;

 private:
  Routine ReduceHpGage();

  RoutineHandle trailing;
};
