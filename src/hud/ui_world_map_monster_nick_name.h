#pragma once
#include <string>
#include <string_view>

#include "engine/base/color.h"
#include "engine/scene/object.h"

class Camera;
class Label;
class UI_Hpbar;
template <class T>
class Kind;

// The tag over a monster of a field or a stage: grade, name and life.
class UI_WorldMapMonsterNickName : public Component {
 public:
  struct Info {
    std::string nick_name; // with its level and its colour
    std::int32_t main_class = 0;
    std::int32_t sub_class = 0; // the grade
    std::string element_sprite_name{};
    std::string tribe_text; // a key
  };

  static void Describe(Kind<UI_WorldMapMonsterNickName>& kind);
  void OnCreate() override;
  void OnLateFrame() override;
  void OnDestroy() override { Object().Destroy(); }

  void SetTargetPos(Ref<SceneObject> target);
  // In a field the grade becomes the first line of the name.
  void SetInfo(Info info, bool _isMMO);
  void SetInfo_Single(const Info& info);
  // A hero has no grade.
  void SetInfo_Hero(std::string_view name);

  // Only ever lowers the bar.
  void SetHp(int hp, int hpMax);
  void RecoveryHP(int hp, int hpMax);
  void SetName(std::string_view name);
  // As labels read it: "[ff007f]".
  static std::string GetHexColorCode(const Color& color);

 private:
  void Begin(bool showsBar);
  void SetFieldModeType(bool shown);
  void ShowGrade(const Info& info);

  Ref<SceneObject> obj_base;
  Ref<Label> label_grade, label_name;
  Ref<UI_Hpbar> hpBar;
  Color plainGradeColor; // the template's
  Ref<Camera> mainCam;
  Ref<SceneObject> targetPos;
};
