#include "app/desk_question.h"

#include "engine/scene/assets.h"
#include "engine/widgets/button.h"
#include "engine/widgets/child_layout.h"
#include "engine/widgets/label.h"
#include "ui/hub/open_windows.h"

COMPONENT(DeskQuestion);

void DeskQuestion::Describe(Kind<DeskQuestion>& kind) {
  kind.Widget("Frame/Question", &DeskQuestion::question);
  kind.Widget("Frame/Choices", &DeskQuestion::choices);
  kind.Widget("Frame/Choice", &DeskQuestion::choice);
}

void DeskQuestion::Ask(const std::string& question, const std::vector<std::string>& choices, Answer answer) {
  const Ref<SceneObject> window = LoadTemplate("NotBundle/DeskQuestion")->Copy();
  window->name = "DeskQuestion";
  window->SurviveSceneChanges();
  RestBackKey(*window); // it is for what lies below
  const auto asked = window->Get<DeskQuestion>();
  asked->question->SetText(question);
  for (std::size_t i = 0; i < choices.size(); ++i) {
    asked->AddChoice(choices[i], [window, answer, i] {
      window->Destroy();
      answer(i);
    });
  }
  asked->choices->Reposition();
}

void DeskQuestion::AddChoice(const std::string& text, std::function<void()> chosen) {
  const Ref<SceneObject> button = choice->CopyUnder(choices->Object());
  button->name = text;
  button->SetActive(true);
  button->Get<Button>()->SetText(text);
  button->Get<Button>()->click.Add(std::move(chosen));
}
