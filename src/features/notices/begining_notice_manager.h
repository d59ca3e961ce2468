#pragma once
#include <deque>

#include "engine/scene/object.h"

// Shows several notices in a row, once after each start of the client, in the first scene in which the player
// plays. When a notice's window closes, it requests the next notice. The manager is destroyed after the last
// notice. It is created again when a new day or season begins, because on a phone the client runs for days.
class BeginingNoticeManager : public Component {
 public:
  enum class BeginingNoticeEvent : std::int32_t { ImplementNextBeginingNotice };

  static inline Ref<BeginingNoticeManager> instance;

  static void Describe(Kind<BeginingNoticeManager>& kind);
  void OnCreate() override;
  void OnSceneLoaded(const std::string& scene) override;
  void OnDestroy() override;

  void ImplementNotice();

  // Call these when the server reports a new day or a season's reward. They show the notices as soon as these
  // disturb nobody. The notices of the client's start contain both already.
  static void NoteNewDay();
  static void NoteReward();

 private:
  static Routine ShowWhenFree();

  std::deque<bool (*)()> queueEvent; // each returns false if it has nothing to show
  bool showsNotices = false;
  Ref<SceneObject> backdrop;
};
