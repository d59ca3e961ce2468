#pragma once
#include "features/tutorial/story_player.h"

// Plays the story's beginning while the client downloads the bundles.
class PrologueManager : public StoryPlayer {
 public:
  static void Describe(Kind<PrologueManager>& kind);
  void OnEnable() override;
  void OnDisable() override { StopSound(); }
  std::string LineOf(std::int32_t group, std::int32_t number) const override;

 private:
  void End() override;

  Ref<SceneObject> prologueCamera;
};
