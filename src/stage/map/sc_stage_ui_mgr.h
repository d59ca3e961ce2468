#pragma once
#include <array>
#include <memory>

#include "engine/base/math.h"
#include "engine/scene/component.h"
#include "stage/map/difficulty.h"
#include "stage/map/theme_stage_info.h"
#include "ui/hub/back_entry.h"

template <class T>
class Kind;
class AlphaTween;
class BonusStage;
class Button;
class Label;
class Picture;
class PositionTween;
class ScaleTween;
class Sprite;
class StageIcon;
class StageScroll;
class Texture;
class TouchArea;
class Tween;
class UI_StageReady;
class UI_TopMenu;
struct Receive_Game_Theme_reward_Grow;

// The map of the story: a strip of themes for each scenario, and a field that shows the stages of one theme.
// It must be the last object of its scene, because it fills the other objects when it is created.
class scStageUIMgr : public Component {
 public:
  static constexpr std::string_view rootName = "UI Root";

  static void Describe(Kind<scStageUIMgr>& kind);
  void OnCreate() override;
  void OnStart() override;

  void SelectStage(std::int32_t stageID, int clearGrade);
  // Opens the start window of the stage `SingleDungeonData::nextStageId`, if that stage has this type.
  void NextStageReady(E_StageEventType currentType);
  int GetSelectedIndex(E_ScenarioType type) const { return selectedIndexes[type != mainScenario]; }
  void SetSelectedIndex(E_ScenarioType type, int index) { selectedIndexes[type != mainScenario] = index; }
  // Tells the player that the theme or stage that he has touched isn't open.
  void ShowLocked() const;
  // The tale is the story of the leader's class. If it is shown but still locked, tells the player so and
  // returns true.
  bool ShowIfTaleIsClosed() const;
  void ShowFreePlays() const; // the main story and the class's tale have separate free plays
  // Returns the icon for a stage's place in its theme, counted from 1, or null if there is no such icon.
  Ref<StageIcon> IconAt(int stageIndex) const;

  // Records of themes and stages (stage_catalogue.cpp). Difficulties count from 1. If something is missing,
  // the functions log it and return something empty.

  using ThemesByDifficulty = std::map<int, ThemeList>;
  const ThemeList& GetThemeList(E_StageEventType eventType, int difficult) const;
  const ThemeList& GetThemeList(E_ScenarioType scenarioType, int difficult) const;
  const ThemeStages& GetThemeStageList(E_StageEventType type, int tempThemeIndex, int difficult) const;
  const ThemeStages& GetThemeBonusStageList(int tempThemeIndex, int difficult) const;
  ThemeStageInfo GetStageInfo(std::int32_t stageID);
  // Returns the stored record of a theme or a stage, or null.
  ThemeStageInfo* FindRecord(std::int32_t id);
  void UpdateStageInfo(const StageInfo& clearStage, E_ScenarioType scenarioType);
  ThemeStageInfo AddNewStage(std::int32_t addStageID);
  void UpdateAllTheme(); // reads from their stages which themes are cleared, locked or current
  // Returns the last stage that the player may enter.
  static std::int32_t GetPlayStage(E_ScenarioType scenarioType);
  // Adds the stage to play to the player's progress, unless it has an entry there.
  static void NotePlayStage();
  static E_StageEventType GetCurrentThemeType(E_ScenarioType scenarioType); // type of the scenario's stages
  static E_StageEventType GetCharacterThemeType();
  static E_StageEventType GetCharacterStageType();
  static E_StageEventType GetThemeTypeToStageType(E_StageEventType type);

  // The field (stage_field.cpp).

  void SelectTheme(int index, E_ScenarioType type);
  void UpdateRoute(E_StageEventType type, int themeIndex, bool /*direction*/);
  // draws the way to a stage that has just opened; `stageIndex` counts from 1
  void PlayRouteTo(int stageIndex) const;
  void SetBonusIcons(E_ScenarioType type);
  void HighlightBonusStages() const; // marks the bonus stages that can be played
  void UpdateEpisodeCleraPercentage(const ThemeStages& infoList, E_ScenarioType /*type*/);
  float ChangeThemeHideTotalTime() const;
  float ChangeThemeShowTotalTime() const;
  void FieldEffectOnOff();

  // The list of difficulties (difficulty_list.cpp).

  static int GetFinalDifficult();
  int GetStageDifficult() const { return static_cast<int>(curDifficulty) + 1; }
  // Chooses the nearest difficulty that exists, because the server may name a stage that the tables don't
  // have.
  void SetStageDifficult(int difficult) {
    curDifficulty = static_cast<Difficulty>(std::clamp(difficult, 1, static_cast<int>(Difficulty::MAX)) - 1);
  }
  void SetStageDifficult(Difficulty difficult) { curDifficulty = difficult; } // nothing calls this
  void ChooseDifficulty(Difficulty difficulty);
  void OnClickDifficultyEasy() { ChooseDifficulty(Difficulty::EASY); }
  void OnClickDifficultyHard() { ChooseDifficulty(Difficulty::HARD); }
  void OnClickDifficultyVeryHard() { ChooseDifficulty(Difficulty::VERY_HARD); }
  void OnClickDifficultyHell() { ChooseDifficulty(Difficulty::HELL); }
  void OnClickLockedDifficulty() const; // called by the list, because disabled buttons don't take touches
  void OnClickDifficultyTab();
  void ActivateDifficultySelectBtn() { EnableDifficultySelectBtn(true); }

  // Rewards for themes (theme_rewards.cpp).

  int GetThemeStarCount(E_ScenarioType type, int index, int difficult) const;
  int GetThemeMaxStarCount(E_ScenarioType type, int index, int difficult) const;
  void UpdateThemeReward(std::int32_t themeIndex); // `themeIndex` is the theme's id
  // true if the theme has a reward that can be taken
  bool HasGift(E_ScenarioType type, const ThemeStageInfo& theme) const;
  // Notes that the reward of the chosen theme hasn't been taken.
  void AddThemeReward();
  void OnClickThemeReward();

  std::vector<Ref<StageIcon>> StageIcons;
  E_ScenarioType curScenarioType = mainScenario; // scenario of the strip that is shown
  Difficulty curDifficulty = Difficulty::EASY;
  bool DifficultyCheck = false; // the list is open
  bool changeTheme = false; // nothing reads this

 private:
  static constexpr E_ScenarioType mainScenario = E_ScenarioType::MAIN_SCENARIO;

  static void DescribeField(Kind<scStageUIMgr>& kind);
  static void DescribeDifficulties(Kind<scStageUIMgr>& kind);
  void FindWindows();
  void GotoLobby();

  void CreateThemeStageInfo();
  void UpdateThemeStageInfo();
  void UpdateThemeInfo(E_StageEventType type);
  const ThemeStages* FindStages(E_StageEventType type, int theme, int difficulty) const;

  void StageTitleAniSetting();
  void SetStageField(E_ScenarioType type);
  void SetStageIcons(const ThemeStages& stages);
  void SetStageScroll(E_ScenarioType type);
  void HideField();
  void ShowField();
  void ZoomOutField() { Zoom(true); }
  void ZoomInField() { Zoom(false); }
  void Zoom(bool out);
  void SlideField(float fromX, float toX, float seconds);
  void PlayStageIcons(bool forward, float seconds);
  Routine HideBG();
  Routine ShowBG();
  Routine HideStageIcon();
  Routine ShowStageIcon();
  Routine HideBonusIcon();
  Routine ShowBonusIcon();
  Routine CallShowField(E_ScenarioType type);
  Routine EventShowStageInfo();
  Routine EventHideStageInfo();

  void DifficultyTabSetting();
  void DifficultyEffSetting();
  void DifficultyButtonSetting();
  void DifficultyAni();
  void DifficultyTabAni(bool value);
  void SetDifficultyButtons();
  // Marks the difficulties in which the scenario has a reward to take. The main button has the mark if that
  // is another difficulty than the chosen one.
  void ShowGiftsOfDifficulties() const;
  void EnableDifficultySelectBtn(bool enable);
  Routine ChangeBG();
  Routine ShowDifficultyAni();

  bool HasAllStars() const; // true if the chosen theme has all its stars
  std::int32_t SelectedThemeId() const; // 0: no theme is chosen
  void PacketResultThemeReward(const Receive_Game_Theme_reward_Grow& result);
  void OnClickRewardOK() { UpdateThemeReward(SelectedThemeId()); }

  std::map<E_StageEventType, ThemesByDifficulty> themeInfos;
  std::array<int, 2> selectedIndexes{}; // the selected theme of each scenario
  Ref<UI_TopMenu> topMenu;
  Ref<UI_StageReady> stageReady;
  std::vector<Ref<StageScroll>> scrolls; // the story's strip comes first

  // The field. Its tweens lead from the visible to the hidden state.
  bool isInitialised = false; // true once a theme has been shown
  bool bZoom = false; // the field is zoomed out
  std::vector<Ref<BonusStage>> BonusStages;
  Ref<PositionTween> StageFieldTweenPosition;
  Ref<ScaleTween> StageFieldScale;
  Ref<AlphaTween> StageFieldTweenAlpha, StageFieldAlpha, StageNameAlpha, StageInfoAlpha, stageClearCountFade;
  std::vector<Ref<PositionTween>> RoutePosition, stageTitleMoves;
  std::vector<Ref<AlphaTween>> RouteAlpha, stageTitleFades;
  std::vector<Ref<SceneObject>> StageTitle;
  Ref<SceneObject> Route1, Route2, EpisodeClearParent;
  Ref<Label> StageName;
  Ref<TouchArea> StageBlckBGCollider;
  Vec3 TweenDefaultPos{167, -30, 0};
  float BackGroundHideTime = 0.1f, BackGroundHideDurationTime = 0.2f;
  float StageIconHideTime = 0.05f, StageIconHideDurationTime = 0.1f;
  float BonusIconHideTime = 0, BonusIconHideDurationTime = 0.1f;
  float BackGroundShowTime = 0, BackGroundShowDurationTime = 0.2f;
  float StageIconShowTime = 0.1f, StageIconShowDurationTime = 0.1f;
  float BonusIconShowTime = 0.05f, BonusIconShowDurationTime = 0.1f;

  // The difficulties.
  Ref<SceneObject> DifficultyOBJ, difficultySelectArrow;
  Ref<ScaleTween> difficultyTabTween;
  Ref<Button> DifficultySelectBtn, difficultyButton;
  Ref<Label> DifficultyMainLabel;
  std::vector<Ref<SceneObject>> difficultyEffects;
  BackEntry difficultyEntry; // back entry of the open list
  std::vector<Ref<Label>> difficultyButtonLabels;
  Ref<Picture> stageField;
  std::vector<std::shared_ptr<Texture>> StageBGTex;
  // Each theme has a ground of its own on the field, in a colour for the difficulty.
  Ref<Picture> themeGround;
  std::vector<std::shared_ptr<Texture>> themeGrounds;
  std::vector<Color> lights;
  void ShowGround(int theme) const;
  // colours of the difficulties' names, in the list and on the main button
  Color chosenColor, otherColor, easyColor, hardColor;

  // The theme's reward.
  Ref<Sprite> themeRewardComplete;
  Ref<SceneObject> GiftEff;
};
