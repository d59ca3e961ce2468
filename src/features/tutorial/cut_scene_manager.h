#pragma once
#include "engine/base/handlers.h"

enum class E_EVENT_CUT_SCENE_TYPE : std::int32_t { FLYCHARACTER = 1 };

// Not built yet.
struct CutSceneInfo {
  Handlers<> finished;
};

// Not built yet.
class CutSceneManager : public Component {
 public:
  static inline Ref<CutSceneManager> instance;

  std::shared_ptr<CutSceneInfo> GetCutSceneInfo(E_EVENT_CUT_SCENE_TYPE) const { return {}; }
  bool IsPlaying() const { return false; }
  void PlayCutScene(E_EVENT_CUT_SCENE_TYPE) {}
  // The walls over which a hero flies.
  std::vector<Ref<SceneObject>> GetFlyCol() const { return {}; }
  void SetFlyColHide(bool /*visible*/) {}
  // Whom all cutscenes act on.
  void SetTriggerObject(const Ref<SceneObject>& /*object*/) {}
};
