#pragma once
#include "engine/base/math.h"
#include "engine/scene/component.h"
#include "stage/map/theme_stage_info.h"
#include "stage/map/ui_stage_effect_list.h"

class Animator;
class scStageUIMgr;
class Sprite;

// One stage on the map's field.
class StageIcon : public Component {
 public:
  enum class Look { Open, Locked, Cleared, Opening, Clearing };

  static void Describe(Kind<StageIcon>& kind);
  void OnCreate() override;

  void SetStageIcon(const ThemeStageInfo& info);
  void SetStar(int clearGrade, bool isClear);
  void SetBG(Look state);
  void StopAnimation();
  void OnClickStageSelect();

  Routine ShowSelectEffect();
  // A stage that is newly opened or cleared turns from its old look to its new one.
  Routine _ShowDirectionEffect(E_UIStageSelectEffect type, ThemeStageInfo info);
  // Lights all stars of a newly cleared stage, or else only those beyond the old grade.
  Routine _ShowStarDirection(int clearGrade, bool newData);

 private:
  void SetSpriteBG(Ref<Sprite> sprite, bool visible) const;

  Ref<scStageUIMgr> StageUIMgr;
  ThemeStageInfo themeStageInfo;
  Ref<SceneObject> container;
  Ref<Sprite> lock, clear, forbidden, selected, icon;
  std::vector<Ref<Sprite>> starFrames, stars;
  Ref<Animator> animator;
  Color updateColor{1, 1, 1, 0.9999f};
};
