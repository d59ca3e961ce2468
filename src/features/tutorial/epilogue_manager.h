#pragma once
#include "core/effects/window_light.h"
#include "features/tutorial/story_player.h"
#include "ui/hub/back_entry.h"

enum class EpilogueType : std::int32_t { NONE, Type_1, Type_2 };

// Plays one of the story's endings.
class EpilogueController : public StoryPlayer {
 public:
  static void Describe(Kind<EpilogueController>& kind);

  void StartEpilogue(Ref<SceneObject> titleObject, std::function<void()> endEvent);
  std::string LineOf(std::int32_t group, std::int32_t number) const override;

  std::string _bgmsound; // name of a music group; may be empty

 private:
  void End() override { onEnd(); }

  std::function<void()> onEnd;
};

// Shows an ending of the story in place of the world, and the world again afterwards.
class EpilogueManager : public Component {
 public:
  static void Describe(Kind<EpilogueManager>& kind);

  static void Open(EpilogueType type);
  void EndEpilogue();
  void OnClickSkip();

 private:
  void StartEpilogue(EpilogueType type);
  Ref<EpilogueController> curEpilogue;
  std::optional<WindowLight> light;
  BackEntry backEntry;
};

namespace CommonMethod {

// The number is an EpilogueType.
void ShowEpilogue(int number);

} // namespace CommonMethod
