#pragma once
#include "engine/scene/kind.h"

class Label;
class UI_SkillPreview;
class UI_SkillUpgradeSlot;
struct CSkillV;
struct TableDataBaseRune;

// Shows which skill comes after the highest level: both icons and the new name.
class AwakeningPreview : public Component {
 public:
  static void Describe(Kind<AwakeningPreview>& kind);
  void ClosePopup() { SetOpen(false); }
  void OnClick_Confirm() {}

 protected:
  void SetOpen(bool open);
  bool ShowSkills(std::int32_t id, std::int32_t nextID); // returns false if one of the skills doesn't exist

 private:
  Ref<SceneObject> popupGroup, noTouchBgObject;
  Ref<Label> skillNameLabel;
  Ref<UI_SkillUpgradeSlot> beforeSkill, afterSkill;
};

class UI_UpgradeActiveView : public AwakeningPreview {
 public:
  static void Describe(Kind<UI_UpgradeActiveView>& kind);
  void OpenPopup(std::int32_t id, std::int32_t nextID);

 private:
  Ref<UI_SkillPreview> previewPopup;
};

// Shows the stats of the first two runes in the row of a passive skill's level. The second line can be
// locked.
class UI_UpgradePassiveViewInfo : public Component {
 public:
  static void Describe(Kind<UI_UpgradePassiveViewInfo>& kind);
  void InitPassiveView_Info(std::int32_t id, std::int32_t lv);

 private:
  struct Line {
    Ref<Label> name, level, number;
  };
  static void ShowStat(const Line& line, std::int32_t rune, std::int32_t lv);

  Line before, after;
  Ref<SceneObject> infoObject, lockObject;
};

class UI_UpgradePassiveView : public AwakeningPreview {
 public:
  static void Describe(Kind<UI_UpgradePassiveView>& kind);
  void OpenPopup(const CSkillV& skill);

 private:
  Ref<UI_UpgradePassiveViewInfo> originalView, upgradeView;
};
