#pragma once
#include <functional>

#include "engine/scene/object.h"

enum class eStageModeType : std::int32_t;
struct StageEventInfo;

// Starts a stage's scene: creates its InGameManager and its events. The static fields say which stage is
// played. They are set before the scene is loaded, and outlive it.
class Main : public Component {
 public:
  static inline Ref<Main> instance;
  static inline std::string stageEventPrefabName;
  static inline std::int32_t stageId = 0;
  static inline eStageModeType mode_type{};

  static void SetStageInfo(const StageEventInfo& row);
  static void SetStageInfo(std::int32_t stageId);
  // Returns the record of `stageId`.
  static const StageEventInfo& Stage();

  static void Describe(Kind<Main>& kind);
  void OnCreate() override;
  void OnStart() override;
  void OnDestroy() override;

  void OnClickButtonPause() {} // does nothing: an event to the InGameManager pauses the stage

  // template of the scene's own events, which is used if the stage names none
  std::string stageEventPrefabName_;
  std::vector<Ref<SceneObject>> lst_prefab;
  bool monster_pause = false; // monsters and clock stand still
  bool isAppearBossCutScene = true;

 private:
  static bool NeedsRunner();
  static void CreateRunner();
  void CreateEvents();
  Routine LoadSound();

  std::vector<Ref<SceneObject>> createdObjects; // objects that Main has created
};
