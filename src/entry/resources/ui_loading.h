#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/object.h"
#include "tables/rows/kinds/scene_type.h"

class GridLayout;
class Label;
class Picture;
class ProgressBar;

// The page between two scenes. It shows a bar, and tips that change automatically or by a swipe.
class UI_Loading : public Component {
 public:
  enum class DIRECTION { NONE, LEFT, RIGHT };

  static void LoadLevel(std::string sceneName, E_SceneType type);

  static void Describe(Kind<UI_Loading>& kind);
  void OnCreate() override { DataSetting(); }
  void OnEnable() override;
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

  // Shows the previous or the next tip.
  void UIChange(DIRECTION direction);
  void AutoTimeReset() { autoTime = 0; }

  static inline std::string nextSceneName;
  static inline E_SceneType nextSceneType = E_SceneType::NONE;

 private:
  void DataSetting();
  void AddTipMarkers();
  void TextureBgAnchorSetting();
  Routine LoadingScene(std::string sceneName);
  void HandleSwipe();
  void AutoChange();

  Ref<ProgressBar> loadingBar;
  Ref<Picture> loadingImg;
  Ref<Label> mainText, subText;
  Ref<GridLayout> grid;

  int maxLoadingDataCount = 0, currentDataNum = 0; // number of tips, and index of the shown one
  std::vector<Ref<SceneObject>> infoImages; // a marker for each tip
  std::optional<Vec2> downPosition;
  float autoTime = 0; // seconds for which this tip has been shown
};

// A plain page that is shown for a moment before a scene that opens at once. No change of scene uses it.
class UI_Loading_2 : public Component {
 public:
  static void LoadLevel(std::string sceneName);

  static void Describe(Kind<UI_Loading_2>&) {}
  void OnEnable() override;
  void OnStart() override { StartRoutine(WaitAndLoad()); }
  void OnDestroy() override;

  static inline std::string nextSceneName;

 private:
  static Routine WaitAndLoad();
};
