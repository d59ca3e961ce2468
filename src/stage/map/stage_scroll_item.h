#pragma once
#include "engine/base/math.h"
#include "engine/scene/component.h"
#include "stage/map/theme_stage_info.h"
#include "stage/map/ui_stage_effect_list.h"

class Animator;
class Label;
class PositionTween;
class Sprite;

// A theme's row in a strip. The story of the chosen one slides out below it.
class StageScrollItem : public Component {
 public:
  enum class eTweenTarget { TT_SCROLLITEM, TT_SCROLLMAINITEM, TT_SCROLLSUBITEM };
  enum class eTweenDir { TD_FORWARD, TD_REVERSE };
  enum class Look { Open, Locked, Cleared, Clearing, Opening };
  static constexpr float subScrollItemHeight = 95;

  static void Describe(Kind<StageScrollItem>& kind);

  void SetScrollItem(const ThemeStageInfo& info);
  void SetBG(Look state);
  void ChangeNameColor(bool bSelected);
  void ShowGift(bool waits) { gift->SetActive(waits); }
  bool HasGift() const { return gift->Active(); }
  void OnClick();

  void PlayTween(eTweenTarget target, eTweenDir dir, float duration, float delta);
  void MoveItem(float delta);
  // Make room for the story of a row above, and close the gap again.
  void ForwardItem1() { MoveRow(-subScrollItemHeight); }
  void ReverseItem1() { MoveRow(subScrollItemHeight); }
  // Show and hide the row's own story.
  void ForwardItem2() { PlayTween(eTweenTarget::TT_SCROLLSUBITEM, eTweenDir::TD_FORWARD, 0.5f, 0); }
  void ReverseItem2() { PlayTween(eTweenTarget::TT_SCROLLSUBITEM, eTweenDir::TD_REVERSE, 0.1f, 0); }
  float Top() const; // top of the row, in its strip

  // Shows that the theme is newly opened or cleared. The row keeps both looks until SetScrollItem is called.
  void ShowEffect(E_UIStageSelectEffect type) { StartRoutine(_ShowEffect(type)); } // nothing calls this
  Routine _ShowEffect(E_UIStageSelectEffect type);

  ThemeStageInfo newinfo;

 private:
  void MoveRow(float delta);

  Ref<SceneObject> scrollMainItem, gift;
  Ref<PositionTween> childTweenPosition;
  Ref<Label> name, desc, index;
  Ref<Sprite> openBG, openFlag, closeBG, closeFlag, clearBG, clearFlag, openHeadLine;
  Ref<Animator> animator;
  Color selectedColor, otherColor; // colours of the theme's name
};
