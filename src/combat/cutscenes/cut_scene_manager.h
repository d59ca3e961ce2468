#pragma once
#include "engine/animation/cutscene.h"

class Joystick;

NAMED_ENUM(E_EVENT_CUT_SCENE_TYPE, std::int32_t, BOSS, FLYCHARACTER, RAID_OPENING, SKIP)

// Base of the two classes that play cutscenes. The cutscene's parent object is shown and hidden with it.
class CutScenePlayer : public Component {
 protected:
  void CollectTaggedObjects();
  void ResetStick() const;
  static void ShowHolder(const Component& cutscene, bool show);
  // Shows the remaining cool-times on the buttons. Call this when the HUD is visible again after a cutscene.
  static void RestartCoolTimes();

  std::vector<Ref<SceneObject>> hideObjects, cutSceneUIs;
  Ref<Joystick> moveStick;
};

struct CutSceneInfo {
  static void Describe(RecordMembers<CutSceneInfo>& members);

  Ref<Cutscene> cutScene;
  Ref<CutsceneTrigger> cutSceneTrigger;
  E_EVENT_CUT_SCENE_TYPE cutSceneType{};
};

// Plays the cutscenes that end after a fixed time: a flight, and the opening of a raid, which a tap skips.
class CutSceneManager : public CutScenePlayer {
 public:
  static inline Ref<CutSceneManager> instance;

  static void Describe(Kind<CutSceneManager>& kind);
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

  // Returns the first cutscene of that type, or null.
  const CutSceneInfo* GetCutSceneInfo(E_EVENT_CUT_SCENE_TYPE type) const;
  void PlayCutScene(E_EVENT_CUT_SCENE_TYPE type);
  void StopCutScene(std::size_t cutSceneIndex) const;
  // Stops all cutscenes of that type, without running their CutsceneFinished.
  void StopCutScene(E_EVENT_CUT_SCENE_TYPE type) const;
  bool IsPlaying() const;
  float GetCutSceneTime(std::size_t cutSceneIndex) const;
  void BossRaidCutSceneSkip();

  // Sets the object whose arrival starts the cutscenes.
  void SetTriggerObject(const Ref<SceneObject>& obj) const;
  // Returns the walls over which a hero flies.
  const std::vector<Ref<SceneObject>>& GetFlyCol() const { return flyColliders; }
  void SetFlyColHide(bool visible) const;

  std::vector<CutSceneInfo> lst_cutScene;

 private:
  void Cast(const CutSceneInfo& info) const;
  static void CutSceneComplete(Cutscene& sender);
  Routine StopBossRaidCutScene();

  std::vector<Ref<SceneObject>> flyColliders;
  std::size_t currentCutSceneIndex = 0;
  RoutineHandle skipping;
};

// Starts the raid as soon as a cutscene shows this object.
class CutsceneEnd : public Component {
 public:
  static void Describe(Kind<CutsceneEnd>&) {}
  void OnEnable() override;
};

// Shows the hero as soon as a cutscene shows this object. Only for games without a server.
class CutsceneSpawn : public Component {
 public:
  static void Describe(Kind<CutsceneSpawn>&) {}
  void OnEnable() override;
};
