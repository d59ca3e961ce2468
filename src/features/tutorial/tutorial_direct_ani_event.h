#pragma once
#include "engine/scene/object.h"

// Functions that the clip of a directed scene calls, for its music, its captions and its end.
class TutorialDirect_AniEvent : public Component {
 public:
  static void Describe(Kind<TutorialDirect_AniEvent>& kind);
  void OnStart() override { AniEventPlaySound({}); }

  // Always plays the title's music; the name is ignored.
  void AniEventPlaySound(const std::string& soundName);
  // Shows that line of the group. Does nothing if there is no such line.
  void AniEventPlayTitle(int num);
  void AniEventStopTitle() { ShowTitle({}, false); }
  Routine AniEventEndScene();

  Ref<SceneObject> title; // the object has a label below it
  std::int32_t GroupID = 0; // group of the captions in the table of conversations

 private:
  void ShowTitle(std::string_view text, bool show) const;
};
