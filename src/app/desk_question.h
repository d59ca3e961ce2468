#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/scene/object.h"

class GridLayout;
class Label;

// A window over everything else in which the person at the desk answers for the programs that a phone has.
class DeskQuestion : public Component {
 public:
  using Answer = std::function<void(std::size_t choice)>;

  static void Describe(Kind<DeskQuestion>& kind);
  static void Ask(const std::string& question, const std::vector<std::string>& choices, Answer answer);

  Ref<Label> note, question;
  Ref<GridLayout> choices;
  Ref<SceneObject> choice; // the model of all

 private:
  void AddChoice(const std::string& text, std::function<void()> chosen);
};
