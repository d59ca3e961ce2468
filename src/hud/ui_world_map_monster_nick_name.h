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

// The tag over a monster in a field or stage: grade, name and health.
class UI_WorldMapMonsterNickName : public Component {
 public:
  struct Info {
    std::string nick_name; // includes the level and the colour code
    std::int32_t main_class = 0; // nothing reads this
    std::int32_t sub_class = 0; // grade of the monster
    std::string element_sprite_name{}; // nothing reads this
    std::string tribe_text; // text key
  };

  static void Describe(Kind<UI_WorldMapMonsterNickName>& kind);
  void OnCreate() override;
  void OnLateFrame() override;
  void OnDestroy() override { Object().Destroy(); }

  void SetTargetPos(Ref<SceneObject> target);
  // In a field, the grade is shown as the first line of the name.
  void SetInfo(Info info, bool isMMO);
  void SetInfo_Single(const Info& info);
  // Shows only the name, because heroes have no grade.
  void SetHeroInfo(std::string_view name);

  // Never raises the bar.
  void SetHp(int hp, int hpMax);
  void RecoveryHP(int hp, int hpMax);
  void SetName(std::string_view name);
  // Returns the colour as a code for labels, such as "[ff007f]".
  static std::string GetHexColorCode(const Color& color);

 private:
  void Begin(bool showsBar);
  void SetFieldModeType(bool shown);
  void ShowGrade(const Info& info);

  Ref<SceneObject> baseObject;
  Ref<Label> gradeLabel, nameLabel;
  Ref<UI_Hpbar> hpBar;
  Color plainGradeColor; // colour in the template
  Ref<Camera> mainCam;
  Ref<SceneObject> targetPos;
};
