#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/scene/object.h"

class GridLayout;
class Label;

// On a phone, other programs sign in, pay or show advertisements. On a desktop, this window asks the user
// what those programs should answer. It lies over everything else.
class DeskQuestion : public Component {
 public:
  using Answer = std::function<void(std::size_t choice)>;

  static void Describe(Kind<DeskQuestion>& kind);
  static void Ask(const std::string& question, const std::vector<std::string>& choices, Answer answer);

  Ref<Label> note, question;
  Ref<GridLayout> choices;
  Ref<SceneObject> choice; // hidden model for the buttons

 private:
  void AddChoice(const std::string& text, std::function<void()> chosen);
};
