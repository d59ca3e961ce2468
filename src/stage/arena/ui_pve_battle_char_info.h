#pragma once
#include "engine/base/math.h"
#include "engine/scene/object.h"

class Label;
class ProgressBar;
class Sprite;
struct PartyMemberInfo;

// Frame with the portrait and the health of a fighter in the arena, or of a party's member. A layout may
// leave out any of its parts.
class UI_PVE_BattleCharInfo : public Component {
 public:
  static void Describe(Kind<UI_PVE_BattleCharInfo>& kind);

  // Changes nothing if the tables lack the class.
  void InitCharInfo(std::int32_t id, int lv);
  void InitCharInfo(std::int32_t id, int lv, std::string_view name, bool isHost);
  void InitCharInfo(const PartyMemberInfo& info);
  // Updates everything but the health.
  void UpdateCharInfo(const PartyMemberInfo& info);

  void SetHp(float hp, float maxHp);
  void SetDie(bool dead);
  void SetLoading(bool loading);
  void SetHost(bool host);
  void SetIcon(std::string_view spriteName);
  void SetName(std::string_view name);
  void SetLevel(int level);

  std::int32_t unitId = 0; // the class
  bool isDie = false;

 private:
  // Returns false if the tables lack the class.
  bool ShowHero(std::int32_t id, int lv, std::string_view name, bool isHost);

  Ref<Sprite> icon_face;
  Ref<ProgressBar> slider_hpBar;
  Ref<Label> lb_name, lb_lv;
  Ref<SceneObject> icon_die, obj_loading, icon_host;
  Color livingName, deadName, livingFace, deadFace;
};
