#pragma once
#include <vector>

#include "engine/scene/component.h"
#include "tables/rows/kinds/scene_type.h"

class ConfigReader;
template <class T>
class Kind;

// Keeps crowded places playable. If the frame rate is too low, hides other players' skill effects and all
// shadows. In some kinds of fields, always does so.
class PlayOptimize : public Component {
 public:
  static void Describe(Kind<PlayOptimize>&) {}
  void OnFrame() override;

  void OnEnterScene(E_SceneType type, E_FIELDSCENE_SUBTYPE subType);
  void OnExitScene();
  void SetPatchConfig(const ConfigReader& read);
  void BeginPlayOptimize();
  void EndPlayOptimize();

  bool useFrameOptimizing = true;
  float checkTime = 10; // seconds during which the frame rate is measured
  float checkEnterFps = 11, checkExitFps = 14;
  std::vector<E_FIELDSCENE_SUBTYPE> optimizingSceneSubTypes{E_FIELDSCENE_SUBTYPE::MINE,
                                                            E_FIELDSCENE_SUBTYPE::PVP};
  bool optimized = false;

 private:
  bool IsOptimizingSceneSubtype(E_FIELDSCENE_SUBTYPE subType) const;
  void ResetFps();
  // Shows the text of that client command.
  static void ShowTooltip(int index);

  E_SceneType sceneType = E_SceneType::NONE;
  bool needSceneOptimizing = false; // true: optimize at any frame rate
  int frameCount = 0;
  float elapsedTime = 0;
};
