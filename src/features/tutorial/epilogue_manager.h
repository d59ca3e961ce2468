#pragma once
#include "core/effects/window_light.h"
#include "features/tutorial/story_player.h"
#include "ui/hub/back_entry.h"

enum class EpilogueType : std::int32_t { NONE, Type_1, Type_2 };

// One of the story's ends.
class EpilogueController : public StoryPlayer {
 public:
  static void Describe(Kind<EpilogueController>& kind);

  void StartEpilogue(Ref<SceneObject> title_obj, std::function<void()> end_event);
  std::string LineOf(std::int32_t group, std::int32_t number) const override;

  std::string _bgmsound; // a group of music; may be none

 private:
  void End() override { onEnd(); }

  std::function<void()> onEnd;
};

// Shows an end of the story in place of the world, and gives that back.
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
