#pragma once
#include <deque>

#include "engine/scene/object.h"

// Shows a chain of notices, once a run, in the first scene in which the player plays. The window of each asks
// for the next as it closes; after the last one the manager goes.
class BeginingNoticeManager : public Component {
 public:
  enum class BeginingNoticeEvent : std::int32_t { ImplementNextBeginingNotice };

  static inline Ref<BeginingNoticeManager> instance;

  static void Describe(Kind<BeginingNoticeManager>& kind);
  void OnCreate() override;
  void OnSceneLoaded(const std::string& scene) override;
  void OnDestroy() override;

  void ImplementNotice();

 private:
  std::deque<bool (*)()> _queue_event; // a step that has nothing to show answers false
  bool enable_implement_notice = false;
  Ref<SceneObject> backdrop;
};
