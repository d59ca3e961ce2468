#pragma once
#include <string>
#include <vector>

#include "engine/scene/kind.h"

class Label;

// Speech bubble of the smith. Shows the text letter by letter and page by page.
class UI_SmithyPanelSpeechBubble : public Component {
 public:
  static void Describe(Kind<UI_SmithyPanelSpeechBubble>& kind);
  void Say(std::vector<std::string> pages);

 private:
  Routine Type(std::vector<std::string> pages);

  Ref<SceneObject> bubble;
  Ref<Label> label;
};
