/*
 * Shows a question with one button for each choice and passes the index of the clicked one to the
 * caller. Ask copies the window's template, translates its texts, and lets AddChoice copy a hidden
 * model button for each choice. The window outlives scene changes, and a click on a choice
 * destroys it before the answer runs.
 */
#include "app/desk_question.h"

#include "engine/scene/assets.h"
#include "engine/widgets/button.h"
#include "engine/widgets/child_layout.h"
#include "engine/widgets/label.h"
#include "tables/local_text.h"
#include "ui/hub/open_windows.h"

COMPONENT(DeskQuestion);

namespace {

// Translates the question, which the engine asks in English because it has no table of texts.
std::string InOwnTongue(const std::string& words) {
  // The keys must match the engine's English words exactly. Texts that aren't listed, or have no
  // local text, appear unchanged.
  static const std::map<std::string, std::string_view> texts{
      {"A phone's own program would take over here. On a computer, you decide.", "IDS_Desk_Note"},
      {"Who signs in?", "IDS_Desk_SignIn"},
      {"An advertisement plays here.", "IDS_Desk_Video"},
      {"Watch it", "IDS_Desk_Watch"},
      {"Close it early", "IDS_Desk_Close"},
      {"Pay", "IDS_Desk_Pay"},
      {"Cancel", "IDS_Desk_Cancel"},
      {"Let it fail", "IDS_Desk_Fail"}};
  const auto text = texts.find(words);
  return text != texts.end() && HasLocalText(text->second) ? Text(text->second) : words;
}

} // namespace

void DeskQuestion::Describe(Kind<DeskQuestion>& kind) {
  kind.Widget("Frame/Note", &DeskQuestion::note);
  kind.Widget("Frame/Question", &DeskQuestion::question);
  kind.Widget("Frame/Choices", &DeskQuestion::choices);
  kind.Widget("Frame/Choice", &DeskQuestion::choice);
}

void DeskQuestion::Ask(const std::string& question, const std::vector<std::string>& choices, Answer answer) {
  const Ref<SceneObject> window = LoadTemplate("NotBundle/DeskQuestion")->Copy();
  window->name = "DeskQuestion";
  window->SurviveSceneChanges();
  DisableBackKeyWhile(*window); // the key would affect the windows below
  const auto asked = window->Get<DeskQuestion>();
  asked->note->SetText(InOwnTongue(asked->note->Text()));
  asked->question->SetText(InOwnTongue(question));
  for (std::size_t i = 0; i < choices.size(); ++i) {
    // Each button keeps its own index, so the answer doesn't depend on the translated text.
    asked->AddChoice(choices[i], [window, answer, i] {
      window->Destroy();
      answer(i);
    });
  }
  // Arrange the buttons only now, when all of them exist.
  asked->choices->Reposition();
}

void DeskQuestion::AddChoice(const std::string& text, std::function<void()> chosen) {
  const Ref<SceneObject> button = choice->CopyUnder(choices->Object());
  // The name stays in English, whatever language the button shows.
  button->name = text;
  button->SetActive(true);
  button->Get<Button>()->SetText(InOwnTongue(text));
  button->Get<Button>()->click.Add(std::move(chosen));
}
