#pragma once
#include <deque>

#include "engine/scene/object.h"

// Shows several notices in a row, once after each start of the client, in the first scene in which the player
// plays. When a notice's window closes, it requests the next notice. The manager is destroyed after the last
// notice.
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
  std::deque<bool (*)()> queueEvent; // each returns false if it has nothing to show
  bool showsNotices = false;
  Ref<SceneObject> backdrop;
};
