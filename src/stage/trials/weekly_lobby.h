#pragma once
#include "stage/trials/trial_lobby.h"
#include "stage/trials/way_of_asceticism_data.h"

// The lobby of the weekly trials.
class UI_WayOfAsceticismManager : public TrialLobby {
 public:
  static inline Ref<UI_WayOfAsceticismManager> instance;

  static void Describe(Kind<UI_WayOfAsceticismManager>& kind) { kind.Extends<TrialLobby>(); }
  void OnCreate() override { instance = *this; }
  void OnStart() override;

  static void RedrawAll();
  // Returns true if that stage's kind is open today. Otherwise tells the player when it is.
  static bool IsOpen(std::int32_t referenceId);
  // Returns true if it has asked the server for a start. Otherwise offers a recharge.
  static bool StageStart(std::int32_t referenceId);
};

// A widget in the lobby of the weekly trials, which shows a part of WayOfAsceticismData.
class WeeklyTrialWidget : public Component {
 public:
  virtual void Redraw() = 0;
};

class UI_WayOfAsceticismSwapStageTypeButton : public WeeklyTrialWidget {
 public:
  static void Describe(Kind<UI_WayOfAsceticismSwapStageTypeButton>& kind);

 private:
  void Redraw() override;
  void CreateEventClicked() const;

  E_WayOfAsceticismType type = E_WayOfAsceticismType::Defence;
};

class UI_WayOfAsceticismSelectThemeDifficultyButton : public WeeklyTrialWidget {
 public:
  static void Describe(Kind<UI_WayOfAsceticismSelectThemeDifficultyButton>& kind);

 private:
  void Redraw() override;
  void CreateEventClicked() const;

  ThemeDifficultyButtonType button_type{};
};

class UI_WayOfAsceticismStage : public WeeklyTrialWidget {
 public:
  static void Describe(Kind<UI_WayOfAsceticismStage>& kind);

 private:
  void Redraw() override;
  void CreateEventClicked() const;

  int stage_id = 0; // number of the stage within its difficulty
  Ref<SceneObject> effect1, effect2, effect3; // the marks of the next stage, a cleared one, the selected one
};

// Fades to the picture of the selected kind.
class UI_WayOfAsceticismBG : public WeeklyTrialWidget {
 public:
  static void Describe(Kind<UI_WayOfAsceticismBG>&) {}

 private:
  void Redraw() override;

  bool init = false;
};

// Describes the selected stage, and starts it.
class UI_WayOfAsceticismPanelStageInfo : public WeeklyTrialWidget {
 public:
  static void Describe(Kind<UI_WayOfAsceticismPanelStageInfo>& kind);

 private:
  void Redraw() override;
  void Draw();
  void DrawTexts() const;
  void CreateEventClickedStageStart() const;

  bool init = false;
  Ref<Label> difficultyLabel, title, typeDescription, stageDescription;
  Ref<Sprite> titleBackground, rewardBackground, rewardIcon;
  Ref<LevelGrade> grade;
  Ref<EntryButton> startButton;
  std::string sprite_name_title_bg_defence, sprite_name_title_bg_annihilation;
  Color color_title_defence01, color_title_defence02, color_title_annihilation01, color_title_annihilation02;
};
