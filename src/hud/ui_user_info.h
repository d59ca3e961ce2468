#pragma once
#include <array>
#include <string_view>
#include "engine/base/color.h"
#include "hud/stage/ui_team_frame.h"

struct Receive_BeadInfo;
struct Receive_HeroDetailInfo;
template <class T>
class Kind;

// The player's frame that is told by calls; that of a stage's runner hears events instead.
class UI_UserInfo : public UI_TeamFrame {
 public:
  static inline Ref<UI_UserInfo> instance;

  static void Describe(Kind<UI_UserInfo>& kind);
  void OnCreate() override;

  void SetHp(int hp, int hpMax, bool isattack);
  void SetMp(int mp, int mpMax);
  void SetSp(int sp, int spMax) { SetSp(static_cast<float>(sp), static_cast<float>(spMax)); }
  void SetSp(float sp, float spMax);
  void SetLevel(float _lv);
  void SetCurrentUnitInfoData(Ref<SceneObject> target);
  // That of the hero in play, with his level.
  void SetCurrentUnitInfoData() override;
  void RegisterBuffIcon(std::int32_t _id, float _lifeTime, float value);
  void UnRegisterBuffIcon(std::int32_t _id);

 private:
  Ref<Sprite> spGage, mpGage;
};
