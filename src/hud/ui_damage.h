#pragma once
#include <string>
#include <string_view>

#include "core/pools/pool_manager.h"
#include "engine/base/color.h"
#include "engine/scene/component.h"

class Label;
class Sprite;

// One number that floats up from a unit. It belongs to a pool.
class UI_Damage : public Component {
 public:
  static void Describe(Kind<UI_Damage>& kind);

  void SetDamage(int damage, E_PoolObjectType damtype, bool _immune, bool _isUser);
  // The words stand small above the number.
  void SetDamage(std::string_view damageDesc, int damageValue);
  void SetDamageType(E_PoolObjectType _type) { _temptype = _type; }
  // That of the damage which an attribute adds: a weakness, or the plain one of races.
  static E_PoolObjectType KindOfRace(std::int32_t attribute, bool overMonster);

  // For the kinds that name a race's weakness; others change nothing.
  void SetColor(E_PoolObjectType _type);
  void SetWeankeesIcon(bool enabled, E_PoolObjectType damtype);

  // Back into its pool, once its clip has ended.
  void AutoRelease();

  E_PoolObjectType _temptype{}; // the pool that it returns to

 private:
  void Paint(const Color& color);
  Routine _AutoRelease();

  Ref<Label> lbl_damage, lbl_desc;
  Ref<Sprite> spt_icon;
  std::string localize; // the key of the words, for kinds without their own
};
