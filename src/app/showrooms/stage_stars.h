#pragma once
#include <span>

#include "stage/windows/scale_popup.h"

class Label;
class UI_DropItemInfo;
class UI_PlayerPartyInfo;
class UI_SummonInfo;
struct EventParam;

using Stars = std::vector<Ref<SceneObject>>;

// Shows up to three stars.
class UI_Score : public Component {
 public:
  static void Describe(Kind<UI_Score>&) {}
  void OnCreate() override;

  // The event's value is the number of stars.
  void EventSetScore(const EventParam& event) const;

 private:
  Stars starSprites;
};

// The time that a stage has taken, and the stars that the player can still win.
class UI_StageScore : public Component {
 public:
  static inline Ref<UI_StageScore> instance;

  static void Describe(Kind<UI_StageScore>& kind);
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

  void InitStageScore();
  void StartPlayTime(bool isStart);
  void StopPlayTime() { isPlayTime = false; } // nothing calls this
  // Shows `data` as the time in seconds.
  void SetScore(int data) const;
  // Shows the stars that the player has won after `time` seconds, in stages in which a longer time is
  // better.
  void SetStarDefenceAndTimeAttack(int time); // nothing calls this
  // Returns the number of stars minus 1.
  int GetScore() const { return curScore; } // nothing calls this

 private:
  void ReadGrades();
  void ShowScore(int score);

  Ref<Label> lb_time;
  Stars sprite_star;
  int clearGrade01 = 0, clearGrade02 = 0, clearGrade03 = 0; // seconds
  double startTime = 0; // in real time
  int curScore = 2;
  bool isPlayTime = false;
};

// Describes a stage, and shows the player's best grade.
class UI_StageInfoWindow : public Component {
 public:
  static void Describe(Kind<UI_StageInfoWindow>& kind);

  void UpdateClearGrade(int grade) const;
  void ShowPlayers() const; // the player himself, then his party
  void ShowDrops(std::span<const std::int32_t> resources) const;

 private:
  std::vector<Ref<UI_PlayerPartyInfo>> lst_PlayerInfoList;
  std::vector<Ref<UI_SummonInfo>> lst_enemyInfoList;
  std::vector<Ref<UI_DropItemInfo>> lst_ItemInfoList;
  Stars gradeStars;
};

// The popup around a UI_StageInfoWindow.
class UI_StageInfo : public ScalePopup {
 public:
  static void Describe(Kind<UI_StageInfo>& kind);

  // Shows the player and his party, and uses neither parameter: the caller fills the rest of
  // `stageInfoWindow`.
  void Initialize(int /*index*/, int /*clearGrade*/);
  void CloseStageInfo() { Shrink(); }

  Ref<UI_StageInfoWindow> stageInfoWindow;
};
