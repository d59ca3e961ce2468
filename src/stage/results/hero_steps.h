#pragma once
#include "engine/base/handlers.h"
#include "player/stats/character_status.h"
#include "stage/results/timed_step.h"

class Label;
class ProgressBar;
class Sprite;

// One hero of a result, whose bar of experience fills through the levels that he has gained.
class UI_ResultUnitInfo : public UI_Sequence {
 public:
  using DelegateCutsceneEvent = Handlers<>;

  static void Describe(Kind<UI_ResultUnitInfo>& kind);
  void OnCreate() override;

  using UI_Sequence::SetData;
  void SetData(std::int64_t id, int levelUps, const CharacterStatus& status, bool isClear) override;
  void SetNoHero();
  void Activate() override;
  void Skip() override;

  DelegateCutsceneEvent ActiveSlotFinished;

 private:
  void Toggle(bool visible) const;
  void SetUnitPosition(bool isUse) const;
  void SetExp(std::int64_t value, std::int64_t max) const;
  void ShowLevel(int level);
  Routine AnimationExp(std::int64_t oldExp);
  Routine RiseThroughLevels();
  Routine Fill(float from, float to, float perSecond) const;

  Ref<SceneObject> obj_levelEffect, ActiveGroup;
  Ref<Sprite> spt_unitImage;
  Ref<Label> lbl_unitName, lbl_unitLevel, lbl_expPer, DeactiveText;
  Ref<ProgressBar> sld_unitExp;
  // A story has a leader and a partner. A caption says which one this is, and the other widgets move to make
  // room for it.
  Ref<SceneObject> obj_unit_position_text, obj_use_unit_position, obj_not_use_unit_position, obj_unit_info;
  std::int32_t unitId = 0;
  int unitLevel = 0; // the level that is shown
  int levelUpCount = 0;
  std::optional<CharacterStatus> newStatus; // after the stage
  RoutineHandle filling;
};

// The leader and his partner. The step ends when both panels have finished, or when its time is over.
class UI_ResultUnit : public UI_Sequence {
 public:
  static void Describe(Kind<UI_ResultUnit>& kind);

  void SetSequenceTime(float waitTime, float orderTime) override;
  using UI_Sequence::SetData;
  void SetData(const std::vector<VInfo>& levelUpData, const Statuses& status, bool isClear) override;
  void Activate() override;
  void SequenceUpdate() override;
  void Skip() override;

 private:
  void EndMainSlot() { isEndMainSlot = true; }
  void EndSubSlot() { isEndSubSlot = true; }

  std::vector<Ref<UI_ResultUnitInfo>> listUnitInfo;
  float visibleTime = 0;
  bool isEndMainSlot = false, isEndSubSlot = false;
};

// Announces the leader's new level, and waits for the announcement to close.
class UI_ResultLevelUp : public TimedStep {
 public:
  static void Describe(Kind<UI_ResultLevelUp>& kind) { kind.Extends<TimedStep>(); }

  using UI_Sequence::SetData;
  void SetData(const std::vector<VInfo>& levelUpData, const Statuses& status, bool isClear,
               const Statuses& originStatus) override;
  void SequenceUpdate() override;
  void Skip() override; // also announces the level

 private:
  void StartAction(int level);
  void ActionReady() { isPlaying = false; }

  std::optional<int> levelToAnnounce;
  bool isPlaying = false;
};
