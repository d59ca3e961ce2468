#pragma once
#include "engine/base/math.h"
#include "engine/scene/object.h"

class Label;
class ProgressBar;
class Sprite;
struct PartyMemberInfo;

// The frame of a fighter in the arena, or of a member of a party. A layout may leave any part out.
class UI_PVE_BattleCharInfo : public Component {
 public:
  static void Describe(Kind<UI_PVE_BattleCharInfo>& kind);

  // A class that the tables lack leaves the frame as it looks.
  void InitCharInfo(std::int32_t id, int lv);
  void InitCharInfo(std::int32_t id, int lv, std::string_view name, bool isHost);
  void InitCharInfo(const PartyMemberInfo& info);
  // Leaves the health as it is.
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
  // False when the tables lack the class.
  bool ShowHero(std::int32_t id, int lv, std::string_view name, bool isHost);

  Ref<Sprite> icon_face;
  Ref<ProgressBar> slider_hpBar;
  Ref<Label> lb_name, lb_lv;
  Ref<SceneObject> icon_die, obj_loading, icon_host;
  Color livingName, deadName, livingFace, deadFace;
};
