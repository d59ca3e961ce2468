#pragma once
#include "engine/scene/kind.h"
#include "ui/hub/back_entry.h"

class CharacterViewManager;
class DimButton;
class Label;
class Reveal;
class Sprite;
class TopBar;
class Tween;
struct TableDataJobStep;

// Icon of one of the three steps of the hero's class, locked or open.
class UI_JobStepIcon : public Component {
 public:
  static void Describe(Kind<UI_JobStepIcon>& kind);
  void SetJobStepIcon(const TableDataJobStep& step, int heroLevel, int heroStep);

 private:
  Ref<SceneObject> iconFrameSprite, lockIconSprite, levelIconSprite;
  Ref<Sprite> iconSprite;
  Ref<Label> unlockLevelLabel, unlockStepLabel;
};

// Four lines of text about what a step gives.
class UI_JobStepLines : public Component {
 public:
  static void Describe(Kind<UI_JobStepLines>& kind);
  void Show(const TableDataJobStep& step);

 private:
  std::vector<Ref<Label>> lines;
};

// The window in which the hero reaches the next step of his class. Shows what each step gives, and reveals
// the new one.
class UI_UpgradeClass : public Component {
 public:
  static inline Ref<UI_UpgradeClass> instance;

  static void Describe(Kind<UI_UpgradeClass>& kind);
  void OnCreate() override { instance = *this; }

  static void Open();
  void UpdateAllUI(); // call when the hero has reached a new step
  void ButtonEvent_Job(int step);
  void ButtonEvent_UpgradeClass();
  void ButtonEvent_OK();
  void Close_UpgradeClass() { backEntry.Close(); }

 private:
  void Initialize();
  void CloseUpgradeClass();
  void SetCharacterView();
  void WearWingOf(int step);
  void UpdateIcons();
  void ShowStep(const TableDataJobStep& step);
  void UpdateButtonUI(const TableDataJobStep& step);
  Routine ShowUpgradeEffect();
  void EndUpgradeEffect();
  void SetMainPanelShown(bool shown);

  std::int32_t classId = 0;
  Ref<CharacterViewManager> view;
  Ref<TopBar> topBar;
  std::vector<Ref<UI_JobStepIcon>> icons;
  std::vector<Ref<SceneObject>> mainPanels; // one page for each step
  Ref<SceneObject> selectFrame;
  Ref<Label> classNameLabel, classDescLabel, buttonLabel;
  Ref<UI_JobStepLines> description, resultLines;
  Ref<Label> activeHeading, passiveHeading;
  std::vector<Ref<Sprite>> activeSkills, passiveSkills;
  Ref<DimButton> upgradeButton;
  Ref<Reveal> result;
  Ref<SceneObject> resultDescription, rankUpEffect, upgradeEffect;
  Ref<Tween> camera;
  BackEntry backEntry;
};
