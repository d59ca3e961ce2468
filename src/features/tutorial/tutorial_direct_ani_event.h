#pragma once
#include "engine/scene/object.h"

// What the clip of a directed scene calls: its music, its captions and its end.
class TutorialDirect_AniEvent : public Component {
 public:
  static void Describe(Kind<TutorialDirect_AniEvent>& kind);
  void OnStart() override { AniEventPlaySound({}); }

  // Always the title's music.
  void AniEventPlaySound(const std::string& soundName);
  // That line of the group; one that it lacks changes nothing.
  void AniEventPlayTitle(int num);
  void AniEventStopTitle() { ShowTitle({}, false); }
  Routine AniEventEndScene();

  Ref<SceneObject> title; // has a label below it
  std::int32_t GroupID = 0; // of the conversations

 private:
  void ShowTitle(std::string_view text, bool show) const;
};
