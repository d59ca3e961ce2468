#pragma once
#include "combat/cutscenes/cut_scene_manager.h"

struct CutSceneActiveInfo {
  static void Describe(RecordMembers<CutSceneActiveInfo>& members);

  Ref<SceneObject> playObject;
  float playTime = 0; // seconds since the start
  bool isActive = false;
};

// A timeline that shows and hides objects. It runs until it is stopped. Then each object that it has shown is
// hidden, and each that it has hidden is shown.
class CutSceneEvent : public Component {
 public:
  static void Describe(Kind<CutSceneEvent>& kind);
  void OnStart() override;

  void Play();
  void Stop();
  // Sorts the timeline and rewinds it.
  void InitInfo();

  std::vector<CutSceneActiveInfo> list_Object;
  bool isPlay = false;
  Handlers<> CutsceneEventFinished;

 private:
  Routine _PlayCutScene();
  void ActiveObject(std::size_t startIndex, float curTime);
  void Show(const CutSceneActiveInfo& entry, bool shown) const;

  std::size_t playIndex = 0; // index of the object that is due next
};

struct CutSceneEventInfo {
  static void Describe(RecordMembers<CutSceneEventInfo>& members);

  Ref<CutSceneEvent> cutScene;
  E_EVENT_CUT_SCENE_TYPE cutSceneType{};
};

// Plays the timelines of a stage. During a boss's entrance, events in the boss's animation start and end the
// timeline.
class CutSceneEventManager : public CutScenePlayer {
 public:
  static inline Ref<CutSceneEventManager> instance;

  static void Describe(Kind<CutSceneEventManager>& kind);
  void OnCreate() override { instance = *this; }
  void OnStart() override;

  // Returns the first cutscene of that type, or null.
  const CutSceneEventInfo* GetCutSceneInfo(E_EVENT_CUT_SCENE_TYPE type) const;
  void PlayCutScene(E_EVENT_CUT_SCENE_TYPE type) const;
  void EndCutScene(E_EVENT_CUT_SCENE_TYPE type) const;

  std::vector<CutSceneEventInfo> lst_cutScene;

 private:
  void PlayReady() const;
  static void CutSceneComplete();
};
