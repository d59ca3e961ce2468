#pragma once
#include <string>
#include <string_view>

#include "core/pools/pool_manager.h"
#include "engine/base/color.h"
#include "engine/scene/component.h"

class Label;
class Sprite;

// A pooled number that floats up from a unit.
class UI_Damage : public Component {
 public:
  static void Describe(Kind<UI_Damage>& kind);
  void OnCreate() override;

  // `isUser` is true if the number floats over the player's own hero or team.
  void SetDamage(int damage, E_PoolObjectType damtype, bool immune, bool isUser);
  // Shows the number, with the description in small letters above it.
  void SetDamage(std::string_view damageDesc, int damageValue);
  void SetDamageType(E_PoolObjectType type) { _temptype = type; }
  // Returns the kind of number that shows extra damage against a race. Each race has its own kind; for other
  // attributes it is the general one.
  static E_PoolObjectType KindOfRace(std::int32_t attribute, bool overMonster);

  // SetColor and SetWeankeesIcon only affect kinds that stand for a race's weakness.
  void SetColor(E_PoolObjectType type);
  void SetWeankeesIcon(bool enabled, E_PoolObjectType damtype);

  // Returns the number to its pool when its animation has ended.
  void AutoRelease();

  E_PoolObjectType _temptype{}; // pool to which the number returns

 private:
  void Paint(const Color& color);
  Routine AutoReleaseRoutine();

  Ref<Label> damageLabel, descLabel;
  Ref<Sprite> iconSprite;
  std::string localize; // text key of the description, for kinds that don't have their own
  // Colours of the number's gradient over the player's own side. Over other heroes it has the colours of
  // `others`, if the template sets them.
  std::pair<Color, Color> own;
  std::vector<Color> others;
};
