#pragma once
#include "engine/animation/cutscene.h"

class Joystick;

NAMED_ENUM(E_EVENT_CUT_SCENE_TYPE, std::int32_t, BOSS, FLYCHARACTER, RAID_OPENING, SKIP)

// What both players of cutscenes share. A cutscene is shown and hidden with its parent, the holder.
class CutScenePlayer : public Component {
 protected:
  void CollectTaggedObjects();
  void ResetStick() const;
  static void ShowHolder(const Component& cutscene, bool show);
  // The HUD is back, and has to show the cool-downs that still run.
  static void RestartCoolTimes();

  std::vector<Ref<SceneObject>> lst_hideObject, lst_CutSceneUI;
  Ref<Joystick> moveStick;
};

struct CutSceneInfo {
  static void Describe(RecordMembers<CutSceneInfo>& members);

  Ref<Cutscene> cutScene;
  Ref<CutsceneTrigger> cutSceneTrigger;
  E_EVENT_CUT_SCENE_TYPE cutSceneType{};
};

// Plays the cutscenes that end by time: a flight, and the opening of a raid, which a tap skips.
class CutSceneManager : public CutScenePlayer {
 public:
  static inline Ref<CutSceneManager> instance;

  static void Describe(Kind<CutSceneManager>& kind);
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

  // The first of that type, or none.
  const CutSceneInfo* GetCutSceneInfo(E_EVENT_CUT_SCENE_TYPE type) const;
  void PlayCutScene(E_EVENT_CUT_SCENE_TYPE type);
  void StopCutScene(std::size_t cutSceneIndex) const;
  // All of that type. Nobody is told.
  void StopCutScene(E_EVENT_CUT_SCENE_TYPE type) const;
  bool IsPlaying() const;
  float GetCutSceneTime(std::size_t cutSceneIndex) const;
  void BossRaidCutSceneSkip();

  // Whose arrival starts them.
  void SetTriggerObject(const Ref<SceneObject>& obj) const;
  // The walls over which a hero flies.
  const std::vector<Ref<SceneObject>>& GetFlyCol() const { return lst_FlyCol; }
  void SetFlyColHide(bool visible) const;

  std::vector<CutSceneInfo> lst_cutScene;

 private:
  void Cast(const CutSceneInfo& info) const;
  static void CutSceneComplete(Cutscene& sender);
  Routine StopBossRaidCutScene();

  std::vector<Ref<SceneObject>> lst_FlyCol;
  std::size_t currentCutSceneIndex = 0;
  RoutineHandle skipping;
};

// Shown by a cutscene, it starts the raid.
class CutsceneEnd : public Component {
 public:
  static void Describe(Kind<CutsceneEnd>&) {}
  void OnEnable() override;
};

// Shown by a cutscene, it brings in the hero where no server does.
class CutsceneSpawn : public Component {
 public:
  static void Describe(Kind<CutsceneSpawn>&) {}
  void OnEnable() override;
};
